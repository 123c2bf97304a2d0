namespace Twinsight.Framework.UI.Themes;

/// <summary>
/// Every colour of the game's look, by what it is for. Its light and dark value stand in art/themes/tones.json, and
/// all other theme keys are filled from these.
/// </summary>
public enum Tone
{
    GroundTop, GroundBottom, Lens, FarHill, NearHill,
    Surface, Inset, Well, Track, Line, Lip,
    Ink, Ink2, Ink3,
    CoralText, TealText, VioletText,
    TealSoft, HoneySoft, VioletSoft, RoseSoft,
    Rose, ToggleOff, Scrim, Print, White, Shade, DarkInk, Bubble, Glass, Gear,
    ShadowEdge, ShadowLow, ShadowMiddle, ShadowHigh,
    CoralLight, Coral, CoralLip,
    TealLight, Teal, TealLip,
    HoneyLight, Honey, HoneyLip, HoneyInk,
    VioletLight, Violet, VioletLip,
}
