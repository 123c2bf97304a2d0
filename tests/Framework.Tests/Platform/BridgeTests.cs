/*
 * Checks the bridge between the native modules and the game: how the module version is found, how
 * messages reach listeners, and how QuorAppInfo remembers versions between runs.
 * NativeModules.Send queues a message until the game steps, while QuorDispatcherAndroid.OnMessage
 * delivers it at once, so only tests that use Send have to step. Hear records the names of the
 * messages that arrive.
 */
namespace Twinsight.Framework.Tests.Platform;

public sealed class BridgeTests : DeviceTest
{
    private const string InfoKey = "InternalAppInfo";

    private readonly List<string> _heard = [];

    /// <summary>
    /// The first number with dots is cut out of the text, and text without one is returned
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData("4.2.2-rc1", "4.2.2")]
    [InlineData("release 12.3", "12.3")]
    [InlineData("unknown", "unknown")]
    public void The_module_version_is_the_number_in_its_version_text(string words, string version)
    {
        InstallOther(words);
        Assert.Equal(version, QuorDispatcherAndroid.ModuleVersion);
    }

    [Fact]
    public void Without_a_plug_in_the_version_of_the_ads_module_is_used()
    {
        var ads = new NativeModule();
        ads.AddFunction("GetModuleVersion", () => "3.2");
        var nativeModules = NativeModules.Install();
        // Only the ads module is installed, so the version has to come from its GetModuleVersion.
        nativeModules.Add(nameof(AndroidModule.Ads), ads);
        Assert.Equal("3.2", QuorDispatcherAndroid.ModuleVersion);
    }

    [Theory]
    [InlineData("3.16")]
    [InlineData("3.15")]
    [InlineData("3.11")]
    public void Messages_arrive_with_every_module_version(string version)
    {
        var nativeModules = InstallOther(version);
        QuorDispatcherAndroid.RegisterListener(Hear);
        nativeModules.Send("Hello", "{}");
        Assert.Empty(_heard);
        Game.Step(2);
        Assert.Equal(["Hello"], _heard);
    }

    [Fact]
    public void A_listener_registered_twice_gets_each_message_once()
    {
        QuorDispatcherAndroid.RegisterListener(Hear);
        QuorDispatcherAndroid.RegisterListener(Hear);
        QuorDispatcherAndroid.OnMessage("One", "");
        // Registering twice counts once, so a single removal is enough and "Two" isn't heard.
        QuorDispatcherAndroid.UnregisterListener(Hear);
        QuorDispatcherAndroid.OnMessage("Two", "");
        Assert.Equal(["One"], _heard);
    }

    [Fact]
    public void An_exception_in_a_listener_skips_the_later_ones_for_that_message_only()
    {
        using var log = new LogLines();
        // This listener comes before Hear and throws only for "Bad". Hear therefore misses that
        // message but gets "Good", and the one logged error names the message that failed.
        QuorDispatcherAndroid.RegisterListener((message, _) =>
        {
            if (message == "Bad") throw new FormatException("can't read this");
        });
        QuorDispatcherAndroid.RegisterListener(Hear);
        NativeModules.Current.Send("Bad", "");
        NativeModules.Current.Send("Good", "");
        Game.Step(2);
        Assert.Equal(["Good"], _heard);
        Assert.Contains("'Bad'", Assert.Single(log.Errors));
    }

    [Fact]
    public void Versions_are_stored_at_the_first_start_and_not_changed_later()
    {
        Assert.True(QuorAppInfo.IsAppVersionChanged);
        Assert.False(QuorAppInfo.AllowRequests);
        QuorAppInfo.SetModuleInitialized();
        Assert.True(QuorAppInfo.AllowRequests);
        var saved = Game.App.Preferences.GetText(InfoKey);
        // The versions are stored as pairs with a number as the key; the second pair holds the
        // module version.
        Assert.Matches("""^\{"_entries":\[\{"Key":-?\d+,"Value":"[^"]+"\},\{"Key":-?\d+,"Value":"4\.18"\}\]\}$""", saved);

        Restart();
        Assert.False(QuorAppInfo.IsAppVersionChanged);
        // Requests stay allowed after a restart without another call of SetModuleInitialized.
        Assert.True(QuorAppInfo.AllowRequests);
        Assert.Equal(saved, Game.App.Preferences.GetText(InfoKey));

        Restart();
        // The stored text has to be changed before QuorAppInfo is first asked in this run. Only
        // the module version differs then, so the app version counts as unchanged.
        Game.App.Preferences.SetText(InfoKey, saved.Replace("4.18", "4.17"));
        Assert.True(QuorAppInfo.IsModuleVersionChanged);
        Assert.Equal("4.17", QuorAppInfo.PreviousModuleVersion);
        Assert.False(QuorAppInfo.IsAppVersionChanged);
    }

    /// <summary>
    /// The rows break the data at each level: the text, the object, the list and an entry in it.
    /// Each case must behave like a first start and not throw.
    /// </summary>
    [Theory]
    [InlineData("no json")]
    [InlineData("null")]
    [InlineData("""{"_entries":null}""")]
    [InlineData("""{"_entries":[null]}""")]
    public void Damaged_version_data_is_replaced(string damaged)
    {
        Game.App.Preferences.SetText(InfoKey, damaged);
        Assert.True(QuorAppInfo.IsAppVersionChanged);
        Assert.StartsWith("""{"_entries":[{""", Game.App.Preferences.GetText(InfoKey));
    }

    [Fact]
    public void An_unknown_module_is_named_in_the_error()
    {
        Assert.Throws<ArgumentOutOfRangeException>("androidModule", () => QuorNativeAndroid.GetModuleType((AndroidModule)14));
        // Assert.Throws accepts only the exact type, so GetClass must throw a plain
        // ArgumentException, unlike GetModuleType above.
        Assert.Equal("Wrong android module type: 14", Assert.Throws<ArgumentException>(() => QuorNativeAndroid.GetClass((AndroidModule)14)).Message);
    }

    private void Hear(string message, string data) => _heard.Add(message);
}
