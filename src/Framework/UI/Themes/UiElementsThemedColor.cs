using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Colours a graphic with one of the colours of the interface's elements.</summary>
public sealed class UiElementsThemedColor : ThemedColorBase
{
    [SetsRequiredMembers]
    public UiElementsThemedColor(UiElementsThemeColorKey key) => Key = key.ToString();
}
