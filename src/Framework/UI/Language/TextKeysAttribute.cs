namespace Twinsight.Framework.UI.Localization;

/// <summary>
/// Marks code that contains text keys: a constant, a class of constants, an enum whose names are keys, or a parameter
/// that takes a key. The command "studio texts" uses this mark to check that all texts exist. Keys that are passed as
/// <see cref="Words"/> are found without it. Keys that are completed at run time contain placeholders: "month_{0}_day".
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Enum | AttributeTargets.Parameter)]
public sealed class TextKeysAttribute : Attribute;
