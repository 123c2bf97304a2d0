/*
 * Follows QuorZendesk in both directions: the JSON it hands to the native module, and the answers
 * that come back to its QuorZendeskAndroid component. The crash test sends exceptions through
 * Log.Error to a QuorCrashlytics component and reads the reports log.
 */
namespace Twinsight.Framework.Tests.Platform;

/// <summary>Tests the support desk and the crash reports.</summary>
public sealed class SupportTests : DeviceTest
{
    [Fact]
    public void The_support_desk_gets_the_players_groups_and_parameters_as_valid_json()
    {
        var opened = new List<string>();
        var module = new NativeModule();
        module.AddAction<string>("ShowUserTickets", opened.Add);
        module.AddAction<string>("ShowHelpCenter", opened.Add);
        module.AddAction<string, string>("CheckTicketsInZendeskFromLumen", (node, method) => opened.Add($"{node} {method}"));
        var ab = new NativeModule();
        ab.AddAction("AbTestInit", () => { });
        InstallOther("4.18", (AndroidModule.LumenUtils, module), (AndroidModule.Ab, ab));
        QuorAppInfo.SetModuleInitialized();
        var groups = new QuorAbController();
        groups.Initialize();
        var desk = new QuorZendesk();
        // Called before Initialize, so it must do nothing. The first recorded call is the question
        // about unread messages that Initialize asks.
        desk.ShowHelpCenter();
        desk.Initialize(groups);
        desk.SetCustomParameter("1", "a");
        desk.ShowUserTickets();
        // Replaces the value "a" of the same parameter with text that needs escaping in JSON.
        desk.SetCustomParameter("1", "say \"hi\"\\\n");
        // Takes effect at once, without a frame step. The groups of a and c are joined as "g1,g2"
        // and b is left out.
        QuorDispatcherAndroid.OnMessage("EABTestUpdated", """{"a":"g1","b":"","c":"g2"}""");
        desk.ShowHelpCenter();
        Assert.Equal(
        [
            "QuorZendesk OnUnreadMessagesCount",
            """{"360009076018":"","1":"a"}""",
            """{"360009076018":"g1,g2","1":"say \"hi\"\\\n"}""",
        ], opened);
    }

    [Fact]
    public void Invalid_answers_do_not_change_the_number_of_unread_support_messages()
    {
        var told = new List<int>();
        var desk = new QuorZendesk();
        desk.UpdateMessagesCount += told.Add;
        desk.Initialize(new QuorAbController());
        Game.Step(2);
        Assert.Equal([0], told);
        // Only "3" is accepted. The negative number and the word raise no event and leave
        // MessagesCount at 3.
        foreach (string answer in new[] { "3", "-1", "many" }) ((INativeTarget?)App.Current.Find<QuorZendeskAndroid>())?.Call("OnUnreadMessagesCount", answer);
        Assert.Equal([0, 3], told);
        Assert.Equal(3, desk.MessagesCount);
    }

    [Fact]
    public void A_repeated_error_is_reported_only_twice()
    {
        // The component has to exist before the first error, since it is what writes the reports.
        new Node("Reporter").Add(new QuorCrashlytics());
        Fail("The cup: it broke.");
        // The same error also comes from many threads at once.
        Parallel.For(0, 20, _ => Fail("The cup: it broke."));
        Log.Error("Nothing was thrown.");
        // Of 21 equal errors two are reported, and two separators give three pieces: the first
        // header, the first stack trace with the second header, and the second trace. The second
        // header is the one marked [spam].
        string[] reports = ReadLog("reports").Split("InvalidOperationException : The cup: it broke.");
        Assert.Equal(3, reports.Length);
        Assert.EndsWith("Z ", reports[0]);
        Assert.Contains("   Twinsight.Framework.Tests.Platform.SupportTests.Fail (SupportTests.cs:", reports[1]);
        Assert.EndsWith("Z [spam] ", reports[1]);
    }

    /// <summary>
    /// Throws from one single place, so that each error has the same origin. The expected stack
    /// trace contains this method's name and the file's name, so renaming either breaks the test.
    /// </summary>
    private static void Fail(string message)
    {
        try
        {
            throw new InvalidOperationException(message);
        }
        catch (InvalidOperationException e)
        {
            Log.Error("It goes on.", e);
        }
    }
}
