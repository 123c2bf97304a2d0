namespace Twinsight.Framework.UI.Localization;

/// <summary>Gives a text, which other code sets, the current language's font.</summary>
public sealed class LocalizedRichFont : LocalizedRichComponent
{
    protected override Text? FindField() => Node.Get<Text>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Text>(inactive: true));

    protected override void OnLanguageChange() => Mirror();
}
