namespace Twinsight.Engine;

/// <summary>A component with a preferred size, for the layout of rows, columns and fitters.</summary>
/// <remarks>Call <see cref="Layout.Request"/> when the preferred size changes.</remarks>
public interface ISized
{
    /// <summary>Returns the preferred size for a maximum width; with infinity, that of a single line or the natural size.</summary>
    Vector2 PreferredSize(float width);

    /// <summary>The width below which the component no longer looks right. Rows and columns don't shrink it further.</summary>
    float MinWidth => 0;
}
