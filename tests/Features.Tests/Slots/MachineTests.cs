/*
 * Fixes the numbers behind the slot machine: the bytes of its reel and payout tables, the points
 * for given symbols, the odds of simulated players and the text of the remaining time. The payout
 * and odds tests query the SlotMachineController of a SlotsStage without spinning it. The stage
 * must be started first, because that initializes the controllers.
 */
using Twinsight.Servers.Tournament;
using Twinsight.Slots;
using static Twinsight.Slots.SlotMachineItems;

namespace Twinsight.Features.Tests.Slots;

/// <summary>Tests the tables and the results of the slot machine.</summary>
public sealed class MachineTests
{
    [Fact]
    public void The_slot_tables_keep_their_binary_format_and_can_be_read_back()
    {
        // The expected bytes are written out because a round trip alone would still pass if writer
        // and reader changed together.
        byte[] reels = SlotsSerializer.Serialize(new SlotsSlotMachineSequences { Sequences = [[1, 2], [6]] });
        // Version, header, class description, class number, and content.
        Assert.Equal(Bytes("01 0100 0100 13000000 0600 19000000 09000000 | 01 01 01 D1D1C9 | 01 | 0200 0200 01 02 0100 06"), reels);
        Assert.True(SlotsSerializer.TryDeserialize(reels, out SlotsSlotMachineSequences? sequences));
        Assert.Equal([[1, 2], [6]], sequences.Sequences);

        byte[] pays = SlotsSerializer.Serialize(
            new SlotsPaysCombinations { Items = [new() { ItemByte = 5, Values = [new() { MatchByte = 3, Value = 1000 }] }] });
        Assert.Equal(Bytes("01 0200 0100 13000000 1200 25000000 0A000000 | 02 01 01 D103 | 03 02 01 C9 02 D104 | 04 02 01 C9 02 CC | 02 | 0100 05 0100 03 E8030000"), pays);
        Assert.True(SlotsSerializer.TryDeserialize(pays, out SlotsPaysCombinations? combinations));
        Assert.Equal((Chest, 1000), (combinations.Items[0].Item, combinations.Items[0].Values[0].Value));
        // The data of the reels can't be read as payouts.
        Assert.False(SlotsSerializer.TryDeserialize(reels, out combinations));
    }

    [Fact]
    public void Equal_symbols_pay_in_any_position_and_reels_wrap_around()
    {
        using var stage = new SlotsStage();
        stage.Start();
        var machine = stage.Slots.SlotMachineController;
        Assert.Equal([new(Chest, 2, 100), new(Bag, 1, 0)], machine.GetCombinationsPays([Chest, Bag, Chest]));
        Assert.Equal([new(Mountain, 3, 2500)], machine.GetCombinationsPays([Mountain, Mountain, Mountain]));
        // 98 is seven full turns of a reel with 14 symbols, so it gives the same symbol as 0.
        Assert.Equal((Diamond1, Diamond1), (machine.GetSymbol(0, 0), machine.GetSymbol(98, 0)));
        // The positions of the three mountains.
        Assert.Equal(2500, machine.GetSpinResult([14 + 6, 28 + 9, 42 + 12]));
    }

    [Fact]
    public void Simulated_players_have_the_same_odds_as_the_player()
    {
        using var stage = new SlotsStage();
        stage.Start();
        var found = new Dictionary<int, int>();
        // Counts through all 2744 stops as a three-digit number in base 14: pull 200 gives the
        // positions 4, 0 and 1.
        for (int pull = 0; pull < 14 * 14 * 14; pull++)
        {
            int score = stage.Slots.SlotMachineController.GetSpinResult([pull % 14, pull / 14 % 14, pull / 196]);
            // Pulls without points are left out, so Odds must not list a score of 0.
            if (score > 0) found[score] = found.GetValueOrDefault(score) + 1;
        }
        Assert.Equal(ComputerPlayers.Odds.ToDictionary(odds => odds.Score, odds => odds.Pulls), found);
    }

    /// <summary>
    /// A larger unit appears only above its full length: exactly one day is still 24h 00m. The rest
    /// is cut off, not rounded, so 1.05:30:00 loses its 30 minutes.
    /// </summary>
    [Theory]
    [InlineData("-00:00:01", "")]
    [InlineData("1.05:30:00", "1d 05h")]
    [InlineData("1.00:00:00", "24h 00m")]
    [InlineData("01:30:00", "1h 30m")]
    [InlineData("01:00:00", "60m 00s")]
    [InlineData("00:59:05", "59m 05s")]
    public void The_remaining_time_is_shown_in_two_units(string span, string text)
    {
        using var game = new Headless();
        LocalizationController.Load();
        Assert.Equal(text, SlotsLocalizationController.FormatTime(TimeSpan.Parse(span)));
    }

    /// <summary>
    /// Spaces and bars only group the digits for the reader.
    /// </summary>
    private static byte[] Bytes(string groups) => Convert.FromHexString(groups.Replace(" ", "").Replace("|", ""));
}
