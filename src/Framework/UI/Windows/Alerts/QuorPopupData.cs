namespace Twinsight.Framework.UI.Windows;

/// <summary>What an alert says, with keys of texts, and what its buttons do. An alert never closes itself: its buttons do that.</summary>
public class QuorPopupData(string titleKey, string textKey, string screenId, QuorPopupButtonData button1Data, QuorPopupButtonData? button2Data = null)
{
    public string TitleKey => titleKey;

    public string TextKey => textKey;

    public string ScreenId => screenId;

    public QuorPopupButtonData Button1Data => button1Data;

    public QuorPopupButtonData? Button2Data => button2Data;

    /// <summary>Whether the alert is drawn by its <see cref="SortingOrder"/>, and not where its manager stands.</summary>
    public bool OverrideSorting { get; init; }

    public int SortingOrder { get; init; }

    /// <summary>What the back key does; the same as the first button unless set.</summary>
    public Action? BackButtonClick { get; init; } = button1Data.ButtonClick;
}
