using System.Text.Json;

namespace Twinsight.Framework.Tests.Platform;

/// <summary>What the game's servers say about a player.</summary>
public sealed class ConfigTests : DeviceTest
{
    private readonly QuorConfig _config = new();

    public ConfigTests() => new QuorAppController().Initialize();

    [Theory]
    [InlineData("20", 20)]
    [InlineData("\"20\"", 20)]
    [InlineData("true", 1)]
    [InlineData("\"abc\"", 17)]
    [InlineData("[20]", 17)]
    [InlineData("null", 17)]
    [InlineData("1e20", 17)]
    public void A_parameter_is_read_as_a_number_if_it_can_be(string value, int read)
    {
        Receive($$"""{"coins_reward":{{value}}}""");
        Assert.Equal(read, _config.GetConfigValue("coins_reward", 17));
        Assert.Equal(read != 17, _config.TryGetValue("coins_reward", out int _));
    }

    [Fact]
    public void Parameters_have_their_exact_names_and_any_kind()
    {
        Receive("""{"step":"0.25","on":"true","order":7,"Order":"x","group":{"Code":"de"}}""");
        Assert.Equal((0.25f, true, "7"), (_config.GetConfigValue("step", 0f), _config.GetConfigValue("on", false), _config.GetConfigValue("order", "")));
        Assert.Equal("de", _config.GetConfigValue("group", new Language()).Code);
        Assert.False(_config.TryGetValue("ORDER", out string? _));
    }

    [Fact]
    public void Until_parameters_come_and_after_some_that_can_not_be_read_there_are_none()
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
            Receive("""{"lives":4}""");
            QuorDispatcherAndroid.OnMessage("EConfigReceived", bad);
            Assert.Equal((3, null), (_config.GetConfigValue("lives", 3), _config.GetParamDictionaryJson()));
        }
        Assert.True(_config.IsConfigLoaded());
        Assert.Equal(11, updates);
    }

    private void Receive(string parameters)
    {
        _config.Initialize(new RuntimeJsonProvider(), false);
        QuorDispatcherAndroid.OnMessage("EConfigReceived", JsonSerializer.Serialize(new { config = parameters }));
    }
}
