namespace Twinsight.Framework.Core;

/// <summary>What a <see cref="StorageService"/> signs its files with.</summary>
/// <param name="IntegrityConstant">Mixed into every file's hash. With another one, older files count as damaged.</param>
public sealed record StorageSettings(string IntegrityConstant);
