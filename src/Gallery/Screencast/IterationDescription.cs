namespace Twinsight.Gallery.Screencast;

/// <summary>One step of a <see cref="ScreenCaster"/>: a list of screens to open, photograph and close one after another.</summary>
/// <remarks>All functions are optional.</remarks>
public sealed class IterationDescription
{
    /// <summary>The name of the screenshots; "{0}" is replaced with the screen's name, which is otherwise appended.</summary>
    public string Name { get; init; } = "";

    /// <summary>The screens, in any type that the functions below understand.</summary>
    public IEnumerable<object>? List { get; init; }

    public Func<object, Wait>? ActivateObject { get; init; }

    public Func<object, Wait>? DisableObject { get; init; }

    public Func<Wait>? OnStart { get; init; }

    public Func<Wait>? OnFinish { get; init; }

    /// <summary>Returns a screen's name; null takes the name of the top window.</summary>
    public Func<object, string?>? GetScreenName { get; init; }

    public Func<object, bool>? SkipCondition { get; init; }
}
