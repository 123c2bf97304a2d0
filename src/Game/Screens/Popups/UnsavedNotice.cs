using System.Text;
using System.Text.RegularExpressions;

namespace Twinsight.Game;

/// <summary>Tells the player, once, that nothing can be saved, and in which folder.</summary>
public static partial class UnsavedNotice
{
    private const int LongestLine = 38;

    public static void Initialize() => App.Current.Saves.Refused.Then(static () => RoutineManager.Instance.StartCor(Tell()));

    private static IEnumerator<Wait> Tell()
    {
        // Nothing that the player is just doing is cut off, such as reading another alert. What is seen while something is loaded or offered leaves by
        // itself, popups and all.
        yield return Wait.Until(static () => App.Current.Input.Enabled && QuorUi.WindowsManager?.GetTop() is { IsSubscribed: true }
            and not (AlertPopupController or SplashLoadWindowController or LoadLevelController or BlurBackController));
        Alert.Show(new AlertPopupSettings { AlertMessageType = AlertMessageType.NotSaved, Subject = InLines(App.Current.Files.Folder) });
    }

    /// <summary>A path has no spaces at which it could break, so it gets lines that fit.</summary>
    private static string InLines(string path)
    {
        var lines = new StringBuilder();
        int length = 0;
        foreach (var part in Parts().Matches(path).Select(static part => part.Value))
        {
            if (length > 0 && length + part.Length > LongestLine) (_, length) = (lines.Append('\n'), 0);
            lines.Append(part);
            length += part.Length;
        }
        return lines.ToString();
    }

    // A name with what parts it from the next one.
    [GeneratedRegex(@"[\p{L}\p{N}]*[^\p{L}\p{N}]+|[\p{L}\p{N}]+$")]
    private static partial Regex Parts();
}
