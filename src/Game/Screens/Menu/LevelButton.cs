namespace Twinsight.Game;

/// <summary>The large button that starts the next level. While the level is being downloaded, the button shows the progress.</summary>
public sealed class LevelButton : Component
{
    private const float BarWidth = 170;

    private readonly SimpleButton _button;
    private readonly Image _icon;
    private readonly Text _selectLevelText, _additionalInfoText;
    private readonly ProgressBar _progressBar;

    private LevelButton(SimpleButton button, Image icon, Text text, Text additional, ProgressBar bar) =>
        (_button, _icon, _selectLevelText, _additionalInfoText, _progressBar) = (button, icon, text, additional, bar);

    /// <remarks>The button has a fixed width, so that it doesn't change its size with the text.</remarks>
    public static LevelButton Put(Node parent, ButtonSize? size = null, string icon = "play")
    {
        var button = Buttons.Primary(parent, Words.Plain(""), icon, size ?? ButtonSize.Play);
        var text = button.Node.GetBelow<Text>(inactive: true) ?? throw new InvalidOperationException("The level button has no text.");
        var picture = button.Node.GetBelow<Image>(inactive: true) ?? throw new InvalidOperationException("The level button has no icon.");
        var additional = Buttons.AddSecondLine(button, Words.Plain(""));
        var bar = ProgressBar.Put(additional.Node.Parent ?? button.Node, 0, height: 8);
        bar.Node.Add(new LayoutItem { MinWidth = BarWidth, PreferredWidth = BarWidth, Priority = 2 });
        button.Node.Name = "Play";
        button.Node.Get<Fitter>()?.Remove();
        return button.Node.Add(new LevelButton(button, picture, text, additional, bar));
    }

    public void Subscribe(Action onClick) => _button.Subscribe(onClick);

    public void UnsubscribeAll() => _button.UnsubscribeAll();

    /// <param name="isInteractable">False while the level is being downloaded.</param>
    public void Interactable(bool isInteractable)
    {
        _button.Interactable = isInteractable;
        _icon.Node.Active = isInteractable;
    }

    public void SetProgressBarState(bool isActive)
    {
        _progressBar.Node.Active = isActive;
        if (_progressBar.Node.Parent?.Get<Column>() is { } lines) lines.Spacing = isActive ? 5 : 0;
    }

    /// <param name="value">The progress from 0 to 1.</param>
    public void SetProgressBarValue(float value) => _progressBar.Show(value);

    /// <param name="additional">A smaller second line; null for none.</param>
    public void SetButtonText(Words text, Words? additional = null)
    {
        _selectLevelText.SetText(text);
        Buttons.SetSecondLine(_button, _additionalInfoText, additional);
    }
}
