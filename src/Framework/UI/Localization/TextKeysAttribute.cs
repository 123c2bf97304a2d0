namespace Twinsight.Framework.UI.Localization;

/// <summary>
/// Marks where code names keys of texts: a constant, a class of constants, or an enumeration whose names are keys. The
/// command "studio texts" finds them by this mark and checks that there are texts for them; it finds without it what is
/// handed to an element as it stands. A key that code completes has place holders: "month_{0}_day".
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Enum)]
public sealed class TextKeysAttribute : Attribute;
