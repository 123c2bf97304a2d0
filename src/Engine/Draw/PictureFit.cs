namespace Twinsight.Engine;

/// <summary>How a picture is fitted into a rectangle of other proportions.</summary>
public enum PictureFit
{
    /// <summary>Stretched to the rectangle.</summary>
    Stretch,

    /// <summary>Completely visible and centred, with empty space at two sides.</summary>
    Inside,

    /// <summary>Fills the rectangle and is cut off at two sides.</summary>
    Cover,
}
