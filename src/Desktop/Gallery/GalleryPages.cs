/*
 * Maps the names typed on the command line to the methods that build the gallery's pages. The
 * table holds delegates, so listing or finding a page builds nothing until its Build is called.
 * GalleryStart prints the names in table order and looks up a single page through Find.
 */
using Twinsight.Desktop.Gallery.Pages;

namespace Twinsight.Desktop.Gallery;

/// <summary>All pages, in the order in which the gallery shows them. A new element adds its line here.</summary>
public static class GalleryPages
{
    /// <summary>
    /// The first entry is also the page that GalleryScreen shows when none is chosen, so reordering
    /// can change the opening page. Keep names unique, because Find stops at the first match.
    /// </summary>
    public static readonly IReadOnlyList<GalleryPage> All =
    [
        new("components", ComponentsPage.Build),
        new("levels", LevelsPage.Build),
        new("buttons", ButtonsPage.Build),
        new("popups", PopupsPage.Build),
        new("consent", DevicePages.BuildConsent),
        new("privacy", DevicePages.BuildPrivacy),
        new("terms", DevicePages.BuildTerms),
        new("ads", DevicePages.BuildAds),
        new("sounds", SoundsPage.Build),
        new("windows", WindowsPage.Build) { IsMirrored = false },
        new("alert", WindowsPage.BuildAlert) { IsMirrored = false },
        new("loading", WindowsPage.BuildLoading) { IsMirrored = false },
        new("pages", WindowsPage.BuildPages) { IsMirrored = false },
        new("safe-area", SafeAreaPage.Build),
        new("sheet", SheetPage.Build),
        new("bars", BarsPage.Build),
        new("marks", MarksPage.Build),
        new("festive", FestivePage.Build),
        new("effects", EffectsPage.Build),
        new("tree", TreePage.Build),
        new("shapes", ShapesPage.Build),
        new("pictures", PicturesPage.Build),
        new("icons", IconsPage.Build),
        new("text", TextPage.Build),
        new("languages", LanguagesPage.Build) { IsMirrored = false },
        new("layout", LayoutPage.Build),
        new("focus", FocusPage.Build),
        new("scroll", ScrollPage.Build),
        new("list", ListPage.Build),
        new("tweens", TweensPage.Build),
        new("world", WorldPage.Build),
        new("particles", ParticlesPage.Build),
    ];

    /// <summary>
    /// Compares exactly, including case: "safe-area" is found, "Safe-Area" throws. An unknown name
    /// never gives null.
    /// </summary>
    public static GalleryPage Find(string name) =>
        All.FirstOrDefault(p => p.Name == name) ?? throw new OptionException($"The gallery has no page '{name}'; --pages lists them.");
}
