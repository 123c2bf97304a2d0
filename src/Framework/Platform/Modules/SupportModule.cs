namespace Twinsight.Framework.Platform;

/// <summary>The maker's utilities: the player's language, the support desk, and a notebook for what went wrong.</summary>
internal sealed class SupportModule : NativeModule
{
    public SupportModule(IPlayerPanels panels, LocalLog reports)
    {
        Answer("GetLocale", () => App.Current.Device.Languages[0]);
        Do<string>("ShowUserTickets", _ => panels.Open(PanelPage.Support, _ => { }));
        Do<string>("ShowHelpCenter", _ => panels.Open(PanelPage.Support, _ => { }));
        Do<string, string>("CheckTicketsInZendeskFromLumen", (node, method) => App.Current.Routines.Run(AnswerCount(node, method)));
        Do<string>("LogLumenMessage", reports.Write);
        Do<Exception>("LogLumenException", exception => reports.Write(exception.ToString()));
    }

    /// <summary>Nobody writes to the player from here, so there is never an unread message.</summary>
    private static IEnumerator<Wait> AnswerCount(string node, string method)
    {
        yield return Wait.NextFrame;
        foreach (var target in App.Current.Root.AllBelow<INativeTarget>())
            if (target is Component component && component.Node.Name == node) target.Call(method, "0");
    }
}
