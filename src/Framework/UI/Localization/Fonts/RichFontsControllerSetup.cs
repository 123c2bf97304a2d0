namespace Twinsight.Framework.UI.Localization;

/// <summary>What the fonts controller is started with; without an asset server the built-in fonts stay.</summary>
public sealed record RichFontsControllerSetup(ResourcesProvider? ResourcesProvider);
