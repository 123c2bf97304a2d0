namespace Twinsight.Gallery;

/// <summary>Gives the gallery's pages their texts and fonts.</summary>
public static class GalleryLanguage
{
    /// <summary>What is built from now on speaks this language; without one that of the computer.</summary>
    public static LocalizationController Use(string? code = null)
    {
        var controller = LocalizationController.Load();
        if (code != null) controller.SetLanguage(code);
        new RichFontsController(controller, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(null)).Initialize();
        return controller;
    }
}
