namespace Twinsight.Game;

/// <summary>One piece of a level: where it lies on the canvas of 1600 x 900, and which of the two pictures shows it.</summary>
public sealed class Slot
{
    /// <summary>Also the name of its image file.</summary>
    public string name = "";

    /// <summary>"standart" for the background, "LayerAMiddle" and "LayerBMiddle" for what one picture shows, "LayerTop" for what lies over both.</summary>
    public string layer = "";

    /// <summary>The piece's middle, from the left.</summary>
    public float x;

    /// <summary>The piece's middle, from the top; its sign counts for nothing.</summary>
    public float y;

    public int width;

    public int height;
}
