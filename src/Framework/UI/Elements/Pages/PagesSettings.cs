namespace Twinsight.Framework.UI.Elements;

/// <summary>What a paged popup is opened with.</summary>
public record PagesSettings(SlidedPages Pages);
