using Twinsight.Servers.Tournament;
using Twinsight.Slots;
using static Twinsight.Slots.SlotMachineItems;

namespace Twinsight.Features.Tests.Slots;

/// <summary>The slot machine's tables, and what it makes of them.</summary>
public sealed class MachineTests
{
    [Fact]
    public void The_tables_are_written_as_older_programs_read_them_and_come_back_whole()
    {
        byte[] reels = SlotsSerializer.Serialize(new SlotsSlotMachineSequences { Sequences = [[1, 2], [6]] });
        // Version, header, the description of the class, its number, and its content.
        Assert.Equal(Bytes("01 0100 0100 13000000 0600 19000000 09000000 | 01 01 01 D1D1C9 | 01 | 0200 0200 01 02 0100 06"), reels);
        Assert.True(SlotsSerializer.TryDeserialize(reels, out SlotsSlotMachineSequences? sequences));
        Assert.Equal([[1, 2], [6]], sequences.Sequences);

        byte[] pays = SlotsSerializer.Serialize(
            new SlotsPaysCombinations { Items = [new() { ItemByte = 5, Values = [new() { MatchByte = 3, Value = 1000 }] }] });
        Assert.Equal(Bytes("01 0200 0100 13000000 1200 25000000 0A000000 | 02 01 01 D103 | 03 02 01 C9 02 D104 | 04 02 01 C9 02 CC | 02 | 0100 05 0100 03 E8030000"), pays);
        Assert.True(SlotsSerializer.TryDeserialize(pays, out SlotsPaysCombinations? combinations));
        Assert.Equal((Chest, 1000), (combinations.Items[0].Item, combinations.Items[0].Values[0].Value));
        // The reels' bytes are no pays.
        Assert.False(SlotsSerializer.TryDeserialize(reels, out combinations));
    }

    [Fact]
    public void Equal_symbols_pay_wherever_they_are_and_strips_go_round()
    {
        using var stage = new SlotsStage();
        stage.Start();
        var machine = stage.Slots.SlotMachineController;
        Assert.Equal([new(Chest, 2, 100), new(Bag, 1, 0)], machine.GetCombinationsPays([Chest, Bag, Chest]));
        Assert.Equal([new(Mountain, 3, 2500)], machine.GetCombinationsPays([Mountain, Mountain, Mountain]));
        Assert.Equal((Diamond1, Diamond1), (machine.GetSymbol(0, 0), machine.GetSymbol(98, 0)));
        // The places of the three mountains.
        Assert.Equal(2500, machine.GetSpinResult([14 + 6, 28 + 9, 42 + 12]));
    }

    [Fact]
    public void The_house_has_the_same_luck_as_the_player()
    {
        using var stage = new SlotsStage();
        stage.Start();
        var found = new Dictionary<int, int>();
        for (int pull = 0; pull < 14 * 14 * 14; pull++)
        {
            int score = stage.Slots.SlotMachineController.GetSpinResult([pull % 14, pull / 14 % 14, pull / 196]);
            if (score > 0) found[score] = found.GetValueOrDefault(score) + 1;
        }
        Assert.Equal(HousePlayers.Odds.ToDictionary(odds => odds.Score, odds => odds.Pulls), found);
    }

    [Theory]
    [InlineData("-00:00:01", "")]
    [InlineData("1.05:30:00", "1d 05h")]
    [InlineData("1.00:00:00", "24h 00m")]
    [InlineData("01:30:00", "1h 30m")]
    [InlineData("01:00:00", "60m 00s")]
    [InlineData("00:59:05", "59m 05s")]
    public void The_time_left_is_told_in_two_units(string span, string text)
    {
        using var game = new Headless();
        LocalizationController.Load();
        Assert.Equal(text, SlotsLocalizationController.FormatTime(TimeSpan.Parse(span)));
    }

    private static byte[] Bytes(string groups) => Convert.FromHexString(groups.Replace(" ", "").Replace("|", ""));
}
