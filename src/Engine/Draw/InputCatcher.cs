namespace Twinsight.Engine;

/// <summary>An invisible graphic that receives pointer input, for large touch areas or to block input to what lies behind.</summary>
public class InputCatcher : Graphic
{
    protected internal override float Overhang => 0;

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha) { }
}
