/*
 * Checks that preferences survive a restart, fall back to defaults, and are shared between
 * DevicePrefsService, DevicePrefsDataProvider and DevicePrefsExtensions. The tests write through
 * one of these and often read through another, which shows the stored text. Each test runs in its
 * own temporary folder and under a culture with a decimal comma, so a number formatted with the
 * current culture would be noticed.
 */
using System.Globalization;

namespace Twinsight.Framework.Tests.Core;

public sealed class PreferenceStoreTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
    private readonly CultureInfo _culture = CultureInfo.CurrentCulture;
    /// <summary>
    /// The service and the provider are created before the first game and are kept across Restart,
    /// so they must work with whichever game is running.
    /// </summary>
    private readonly DevicePrefsService _service = new();
    private readonly DevicePrefsDataProvider _provider = new(new RuntimeJsonProvider());
    private Headless _game;

    public PreferenceStoreTests()
    {
        _game = new Headless(dataFolder: _folder);
        // A culture that writes a thousand and a half as 1.000,5.
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (culture.NumberFormat.NumberDecimalSeparator, culture.NumberFormat.NumberGroupSeparator) = (",", ".");
        CultureInfo.CurrentCulture = culture;
    }

    public void Dispose()
    {
        CultureInfo.CurrentCulture = _culture;
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Values_of_all_types_are_restored_after_a_restart_in_any_culture()
    {
        _service.SetFloat("volume", 0.5f);
        _service.SetToken("token", 3);
        _provider.SetValue("half", 0.5f);
        _provider.SetValue("big", -1234567.25);
        _provider.SetValue("yes", true);
        _provider.SetValue("letter", 'ß');
        _provider.SetValue("day", DayOfWeek.Friday);
        _provider.SetValue<int[]>("list", [1, 2]);
        Assert.Equal("0.5", _service.GetString("half"));
        Assert.Equal("True", _service.GetString("yes"));
        // An enum is stored as its number, and Friday is 5.
        Assert.Equal("5", _service.GetString("day"));
        Restart();

        Assert.Equal((0.5f, 3), (_service.GetFloat("volume"), _service.GetToken("token")));
        Assert.Equal((0.5f, -1234567.25, true), (_provider.GetValue("half", 0f), _provider.GetValue("big", 0.0), _provider.GetValue("yes", false)));
        Assert.Equal(('ß', DayOfWeek.Friday), (_provider.GetValue("letter", ' '), _provider.GetValue("day", DayOfWeek.Monday)));
        Assert.Equal([1, 2], _provider.GetValue<int[]>("list", []));
    }

    [Fact]
    public void Missing_empty_and_damaged_values_give_the_default()
    {
        _provider.SetValue("empty", "");
        Assert.Equal("x", _provider.GetValue("empty", "x"));
        Assert.Equal(4, _provider.GetValue("missing", 4));
        // The second text exceeds even the range of ulong, and the last one is unclosed JSON
        // nested 100,000 deep, which must end in the default and not in a stack overflow.
        foreach (string nonsense in new[] { "seven", "99999999999999999999", "{}", new string('[', 100_000) })
        {
            _provider.SetValue("nonsense", nonsense);
            Assert.Equal(4, _provider.GetValue("nonsense", 4));
            Assert.Equal([1], _provider.GetValue<int[]>("nonsense", [1]));
        }
        Assert.Throws<ArgumentNullException>(() => new DevicePrefsDataProvider(null!));
    }

    [Fact]
    public void Only_a_stored_1_counts_as_true()
    {
        Assert.True(_service.GetBool("missing", true));
        _service.SetInt("ab_coins_mode", 2);
        // The default true applies only to a missing key; here the key exists with the value 2, so
        // the answer is false.
        Assert.False(_service.GetBool("ab_coins_mode", true));
        Assert.False(DevicePrefsExtensions.GetBool("ab_coins_mode"));
        DevicePrefsExtensions.SetBool("ab_coins_mode", true);
        Assert.Equal(1, _service.GetInt("ab_coins_mode"));
    }

    [Fact]
    public void Deleting_all_module_values_also_deletes_the_game_settings()
    {
        _service.SetBool("sound", true);
        _provider.DeleteAll();
        Assert.False(_service.HasKey("sound"));
    }

    private void Restart()
    {
        // The old game must be closed before the new one opens the same folder, so that the values
        // can come only from what was stored there.
        _game.Dispose();
        _game = new Headless(dataFolder: _folder);
    }
}
