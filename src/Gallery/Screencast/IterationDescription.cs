namespace Twinsight.Gallery.Screencast;

/// <summary>One step of a <see cref="ScreenCaster"/>: screens that are opened, taken a picture of and closed, one after the other.</summary>
/// <remarks>What is left out is not waited for.</remarks>
public sealed class IterationDescription
{
    /// <summary>The name of the pictures; "{0}" in it stands for the screen's name, which else comes at its end.</summary>
    public string Name { get; init; } = "";

    /// <summary>What is to be seen; only the functions below know what its elements are.</summary>
    public IEnumerable<object>? List { get; init; }

    public Func<object, Wait>? ActivateObject { get; init; }

    public Func<object, Wait>? DisableObject { get; init; }

    public Func<Wait>? OnStart { get; init; }

    public Func<Wait>? OnFinish { get; init; }

    /// <summary>Where it has no name for a screen, that of the window on top is taken.</summary>
    public Func<object, string?>? GetScreenName { get; init; }

    public Func<object, bool>? SkipCondition { get; init; }
}
