namespace Twinsight.Engine;

/// <summary>What becomes of a picture whose rectangle has other proportions.</summary>
public enum PictureFit
{
    /// <summary>It is stretched.</summary>
    Stretch,

    /// <summary>All of it shows, in the middle, with room left at two sides.</summary>
    Inside,

    /// <summary>It fills the rectangle and loses something at two sides.</summary>
    Cover,
}
