using System.Text;
using System.Text.RegularExpressions;

namespace Twinsight.Game;

/// <summary>Tells the player once that nothing can be saved, and in which folder.</summary>
public static partial class UnsavedNotice
{
    private const int MaxLineLength = 38;

    public static void Initialize() => App.Current.Saves.WriteFailed.Then(static () => RoutineManager.Instance.StartCor(ShowWhenPossible()));

    private static IEnumerator<Wait> ShowWhenPossible()
    {
        // Don't interrupt the player, for example while another alert is open. Screens for loading and offers close by themselves, together with all popups
        // over them.
        yield return Wait.Until(static () => App.Current.Input.Enabled && QuorUi.WindowsManager?.GetTop() is { IsSubscribed: true }
            and not (AlertPopupController or SplashLoadWindowController or LoadLevelController or BlurBackController));
        Alert.Show(new AlertPopupSettings { AlertMessageType = AlertMessageType.NotSaved, Subject = BreakIntoLines(App.Current.Files.Folder) });
    }

    /// <summary>Breaks a path into lines that fit, because it has no spaces at which it could wrap.</summary>
    private static string BreakIntoLines(string path)
    {
        var lines = new StringBuilder();
        int length = 0;
        foreach (var part in PathParts().Matches(path).Select(static part => part.Value))
        {
            if (length > 0 && length + part.Length > MaxLineLength) (_, length) = (lines.Append('\n'), 0);
            lines.Append(part);
            length += part.Length;
        }
        return lines.ToString();
    }

    // A name with the separators after it.
    [GeneratedRegex(@"[\p{L}\p{N}]*[^\p{L}\p{N}]+|[\p{L}\p{N}]+$")]
    private static partial Regex PathParts();
}
