namespace Twinsight.Framework.UI.Elements;

/// <summary>What a paged popup is opened with.</summary>
public sealed record PagesSettings(SlidedPages Pages);
