namespace Twinsight.Gallery;

/// <summary>Loads the texts and fonts for the gallery's pages.</summary>
public static class GalleryLanguage
{
    /// <summary>Sets the language of all elements built from now on; without a code, the system's language.</summary>
    public static LocalizationController Use(string? code = null)
    {
        var controller = LocalizationController.Load();
        if (code != null) controller.SetLanguage(code);
        new RichFontsController(controller, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(null)).Initialize();
        return controller;
    }
}
