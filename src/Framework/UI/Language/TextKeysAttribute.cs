namespace Twinsight.Framework.UI.Localization;

/// <summary>
/// Marks where code names keys of texts: a constant, a class of constants, an enumeration whose names are keys, or a
/// parameter to which they are handed. The command "studio texts" finds them by this mark and checks that there are texts
/// for them; it finds without it what is handed over as <see cref="Words"/>. A key that code completes has place holders:
/// "month_{0}_day".
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Enum | AttributeTargets.Parameter)]
public sealed class TextKeysAttribute : Attribute;
