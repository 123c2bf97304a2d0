namespace Twinsight.Framework.UI.Screens;

/// <summary>Draws nothing, but takes the input where it lies.</summary>
public class EmptyGraphic : InputCatcher;
