namespace Twinsight.Engine;

/// <summary>Shows nothing, but pointers hit it: for large touch areas and for what shields the things behind.</summary>
public class InputCatcher : Graphic
{
    protected internal override float Overhang => 0;

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha) { }
}
