using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Colours a graphic with one of the common colours.</summary>
public sealed class ThemedColorCommon : ThemedColorBase
{
    [SetsRequiredMembers]
    public ThemedColorCommon(CommonThemeColor key) => Key = key.ToString();
}
