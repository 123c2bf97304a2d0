namespace Twinsight.Framework.UI.Themes;

/// <summary>Sets the colours of a button's states from the theme.</summary>
public sealed class ThemedButton(Button? button, params ThemeButtonProperty?[] properties) : ThemedComponent
{
    /// <summary>Returns the colours with one state's colour replaced by the theme's; unchanged if the theme lacks the key.</summary>
    public static ControlColors ApplyButtonPropertyToBlock(ThemeButtonProperty? property, ControlColors colorBlock)
    {
        if (property == null || !ThemeManager.GetColorStatic(property.Key, out var color)) return colorBlock;
        return property.State switch
        {
            ButtonState.Normal => colorBlock with { Normal = Mix(colorBlock.Normal) },
            ButtonState.Highlighted => colorBlock with { Hovered = Mix(colorBlock.Hovered) },
            ButtonState.Pressed => colorBlock with { Pressed = Mix(colorBlock.Pressed) },
            ButtonState.Selected => colorBlock with { Selected = Mix(colorBlock.Selected) },
            ButtonState.Disabled => colorBlock with { Disabled = Mix(colorBlock.Disabled) },
            _ => throw new ArgumentOutOfRangeException(nameof(property), property.State, "A button doesn't have this state."),
        };

        SKColor Mix(SKColor before) => property.UseAlpha ? color : color.WithAlpha(before.Alpha);
    }

    protected override void OnApply()
    {
        if (button == null) return;
        var colors = button.Colors;
        foreach (var property in properties) colors = ApplyButtonPropertyToBlock(property, colors);
        button.Colors = colors;
    }
}

/// <summary>The theme colour of a button in one state.</summary>
/// <param name="UseAlpha">Whether the theme colour's transparency is used; otherwise the state keeps its own.</param>
public sealed record ThemeButtonProperty(ButtonState State, string Key, bool UseAlpha = true);

/// <summary>The states of a button that have a theme colour.</summary>
public enum ButtonState { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 }
