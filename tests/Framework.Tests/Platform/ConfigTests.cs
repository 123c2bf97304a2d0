/*
 * Sends remote values to QuorConfig as the native module would and checks how they are converted,
 * when defaults apply and what invalid data does. Receive initializes the config and delivers one
 * message, so a test can replace the values by calling it again.
 */
using System.Text.Json;

namespace Twinsight.Framework.Tests.Platform;

/// <summary>Tests the remote values that the game's servers set for a player.</summary>
public sealed class ConfigTests : DeviceTest
{
    private readonly QuorConfig _config = new();

    public ConfigTests() => new QuorAppController().Initialize();

    /// <summary>
    /// Numbers in quotes are converted and true becomes 1. An array, null, other text, or a number
    /// too large for an int such as 1e20 gives the default, 17, and TryGetValue returns false.
    /// </summary>
    [Theory]
    [InlineData("20", 20)]
    [InlineData("\"20\"", 20)]
    [InlineData("true", 1)]
    [InlineData("\"abc\"", 17)]
    [InlineData("[20]", 17)]
    [InlineData("null", 17)]
    [InlineData("1e20", 17)]
    public void A_remote_value_is_read_as_a_number_if_possible(string value, int read)
    {
        Receive($$"""{"coins_reward":{{value}}}""");
        Assert.Equal(read, _config.GetConfigValue("coins_reward", 17));
        Assert.Equal(read != 17, _config.TryGetValue("coins_reward", out int _));
    }

    [Fact]
    public void Remote_values_have_case_sensitive_names_and_any_type()
    {
        Receive("""{"step":"0.25","on":"true","order":7,"Order":"x","group":{"Code":"de"}}""");
        Assert.Equal((0.25f, true, "7"), (_config.GetConfigValue("step", 0f), _config.GetConfigValue("on", false), _config.GetConfigValue("order", "")));
        Assert.Equal("de", _config.GetConfigValue("group", new Language()).Code);
        Assert.False(_config.TryGetValue("ORDER", out string? _));
    }

    [Fact]
    public void There_are_no_remote_values_before_the_first_ones_arrive_or_after_invalid_data()
    {
        int updates = 0;
        _config.ConfigUpdated += () => updates++;
        Assert.False(_config.IsInitialized);
        _config.Initialize(new RuntimeJsonProvider(), false);
        Assert.Equal((true, false, 3), (_config.IsInitialized, _config.IsConfigLoaded(), _config.GetConfigValue("lives", 3)));
        Receive("""{"lives":4}""");
        Assert.Equal(4, _config.GetConfigValue("lives", 3));
        foreach (string bad in new[] { "{", """{"config":"{"}""", """{"config":"[]"}""", """{"config":5}""", "" })
        {
            // Valid values are set again before each bad message, so getting 3 and not 4 proves
            // that the bad data cleared them.
            Receive("""{"lives":4}""");
            QuorDispatcherAndroid.OnMessage("EConfigReceived", bad);
            Assert.Equal((3, null), (_config.GetConfigValue("lives", 3), _config.GetParamDictionaryJson()));
        }
        Assert.True(_config.IsConfigLoaded());
        // One update before the loop and two in each of its five rounds make 11, so invalid data
        // is announced as well.
        Assert.Equal(11, updates);
    }

    private void Receive(string parameters)
    {
        _config.Initialize(new RuntimeJsonProvider(), false);
        // The parameters are JSON inside a string of the outer JSON, so they are serialized as
        // text here.
        QuorDispatcherAndroid.OnMessage("EConfigReceived", JsonSerializer.Serialize(new { config = parameters }));
    }
}
