/*
 * Checks extension methods on collections, dates, enums, bits, texts and numbers, mostly at their
 * edges: missing keys, null lists, bad indices, unreadable text, values outside a range. Several
 * helpers share a name with a library method, so they are called through their static class to
 * make sure that the helper and not the library method is tested. The tests are independent of
 * each other, but within a list test each line works on what the lines before it left. A headless
 * game lives as long as each test and supplies the random source.
 */
using Dunmere.Core.Utils.Ext;
using Extensions;
using glintforge;
using Quorvane.Extensions;

namespace Twinsight.Extras.Tests;

public sealed class ExtensionTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Dictionaries_of_lists_accept_missing_keys_and_null_lists()
    {
        // The key "null" exists but holds no list, which is a different case from the absent key
        // "new". Both must end up with a usable list.
        var map = new Dictionary<string, List<int>> { ["null"] = null! };
        map.AddSafelyToList("null", 1);
        map.AddSafelyToList("new", 2);
        Assert.Equal([1], map["null"]);
        Assert.True(map.RemoveSafelyFromList("new", 2));
        // The first removal took the only 2, so a repeat reports false, just as an absent key
        // does.
        Assert.False(map.RemoveSafelyFromList("new", 2));
        Assert.False(map.RemoveSafelyFromList("missing", 2));
    }

    [Fact]
    public void Of_several_equal_elements_the_first_is_returned()
    {
        (string Name, int Key)[] items = [("a", 3), ("b", 7), ("c", 7), ("d", 1), ("e", 1)];
        // The greatest key, 7, is first met at "b" and the least, 1, at "d". For the same reason
        // DistinctBy drops "c" and "e".
        Assert.Equal("b", items.MaxElement(i => i.Key).Name);
        Assert.Equal("d", items.MinElement(i => i.Key).Name);
        Assert.Equal(["a", "b", "d"], SystemCollectionsGenericIEnumerableExt.DistinctBy(items, i => i.Key).Select(i => i.Name));
        Assert.Equal("no elements", Assert.Throws<ArgumentException>(() => Array.Empty<int>().MinElement(i => i)).Message);
    }

    [Fact]
    public void List_helpers_accept_missing_elements_and_invalid_indices()
    {
        List<int> list = [1, 2, 3, 4, 5, 6, 7];
        Assert.Equal(["1,2,3", "4,5,6", "7"], list.SplitList(3).Select(part => string.Join(',', part)));
        // The element after the last one wraps round to 1, and the predicate form finds 1 and
        // returns its neighbour 2. An absent element, 99, also leads to the first one.
        Assert.Equal((1, 2), (list.NextElement(7), list.NextElement(i => i == 1)));
        Assert.Equal(1, list.NextElement(99));
        Assert.Equal([6, 7], ListExtensions.TakeLast(list, 2));
        Assert.Equal(7, ListExtensions.TakeLast(list, 50)?.Count);
        // With seven elements, -1 and 7 lie just outside the valid indices 0 to 6. Both calls
        // return the fallback and remove nothing, so 1 and 7 are still the ends on the next line.
        Assert.Equal((-1, -1), (list.GetValueAndRemove(-1, -1), list.GetValueAndRemove(7, -1)));
        Assert.Equal((1, 7), (list.GetFirstAndRemove(), list.GetLastAndRemove()));
        Assert.False(list.AddOnce(2));
        // The list is now 2 to 6. Only 5 meets the condition, which makes the random choice
        // predictable; with no match the fallback is returned.
        Assert.Equal(5, list.Random(i => i == 5, -1));
        Assert.Equal(-1, list.Random(i => i == 9, -1));
        // Asking for nine removals from five elements empties the list instead of failing.
        list.RemoveRandom(9);
        Assert.Empty(list);
        Assert.Equal(0, list.GetRandomOrDefault());
    }

    /// <summary>
    /// Expected values are minutes since midnight. 10:07 is 7 minutes after 10:00 and 8 before
    /// 10:15, so it rounds down; 10:08 rounds up; 10:15 is already a quarter and stays.
    /// </summary>
    [Theory]
    [InlineData(7, 10 * 60, 10 * 60 + 15, 10 * 60)]
    [InlineData(8, 10 * 60, 10 * 60 + 15, 10 * 60 + 15)]
    [InlineData(15, 10 * 60 + 15, 10 * 60 + 15, 10 * 60 + 15)]
    public void Dates_are_rounded_to_quarters_of_an_hour(int minute, int floor, int ceiling, int round)
    {
        var date = new DateTime(2024, 5, 1, 10, minute, 0, DateTimeKind.Utc);
        var quarter = TimeSpan.FromMinutes(15);
        Assert.Equal((floor, ceiling, round), (MinuteOfDay(date.Floor(quarter)), MinuteOfDay(date.Ceiling(quarter)), MinuteOfDay(date.Round(quarter))));
        Assert.Equal(DateTimeKind.Utc, date.Round(quarter).Kind);
        // 61 is closer to 60, yet 75 is expected: this helper rounds up to the next multiple.
        Assert.Equal(TimeSpan.FromMinutes(75), TimeSpan.FromMinutes(61).RoundToMinutes(15));

        static int MinuteOfDay(DateTime time) => (int)time.TimeOfDay.TotalMinutes;
    }

    [Fact]
    public void Dates_are_restored_from_their_file_time()
    {
        var date = new DateTime(2024, 2, 29, 23, 59, 59);
        using var log = new LogLines();
        Assert.Equal(date, date.ToFileTimeUtcString().GetDateTimeFromFileUtc(DateTime.MinValue));
        Assert.Equal(date, date.ToFileTimeString().FromFileTimeString(DateTime.MinValue));
        Assert.Equal(date, "".GetDateTimeFromFileUtc(date));
        // Text that isn't a number counts as file time zero, which lies in 1601, and not as the
        // fallback. A negative number is readable but not a valid file time, so it gives the
        // fallback and the test's single logged error.
        Assert.Equal(1601, "soon".GetDateTimeFromFileUtc(date).Year);
        Assert.Equal(date, "-5".GetDateTimeFromFileUtc(date));
        Assert.StartsWith("DateTime parsing error! Value: -5 Error: ", Assert.Single(log.Errors));
    }

    [Fact]
    public void Flags_and_bits_are_counted_by_position()
    {
        // 6 is 110 and 3 is 011 in binary. One shared bit is enough here, whereas Enum.HasFlag
        // wants each bit of the argument and accepts zero.
        Assert.True(SystemEnumExt.HasFlag((BindingFlag)6, (BindingFlag)3));
        Assert.False(SystemEnumExt.HasFlag((BindingFlag)6, (BindingFlag)0));
        // The argument limits how many low bits are examined: 4 of the 8 set bits in 0xFF. An int
        // has just 32 to count even when 64 are allowed.
        Assert.Equal((4, 32, 64), (0xFF.CountBits(4), (-1).CountBits(64), (-1L).CountBits(64)));
    }

    [Fact]
    public void Texts_are_parsed_into_values()
    {
        Assert.Equal((0, 0f, 2.5), ("".ParseInt(), ((string?)null).ParseFloat(), "2.5".ParseDouble()));
        Assert.Equal((true, true, false), ("TRUE".ParseBool(), "1".ParseBool(), "yes".ParseBool()));
        Assert.Equal(new DateTime(2024, 1, 1), new DateTime(2024, 1, 1).Ticks.ToString().ParseDateTime());
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", "".GetMd5Hash());
        Assert.Equal(DayOfWeek.Friday, "Friday".ParseToEnum<DayOfWeek>());
        Assert.Throws<ArgumentException>(() => "friday".ParseToEnum<DayOfWeek>());
        // Channels are clamped to 0..1 before they are written: 2 becomes FF, -1 becomes 00, and
        // 0.5 becomes 80.
        Assert.Equal("<color=#FF8000FF>1</color>", 1.ToStringColorize(new SKColorF(2, 0.5f, -1)));
        Assert.Equal([1, 2], new List<int> { 1, 2 }.CopyByRuntimeJson());
        Assert.Null("".ParseJsonRuntime<string>());
    }

    /// <summary>
    /// The tolerance is a fraction of the expected value, because a fixed one would accept almost
    /// anything near 1.3e-20. The case -2.5 shows that a half is rounded away from zero.
    /// </summary>
    [Theory]
    [InlineData(123456, 2, 120000)]
    [InlineData(0.0012345, 3, 0.00123)]
    [InlineData(-2.5, 1, -3)]
    [InlineData(1.26e-20, 2, 1.3e-20)]
    [InlineData(0, 2, 0)]
    public void Numbers_are_rounded_to_significant_digits(double number, int digits, double rounded) =>
        Assert.Equal(rounded, number.RoundToSignificantDigits(digits), rounded == 0 ? 0 : Math.Abs(rounded) * 1e-12);

    [Fact]
    public void Numbers_are_mapped_between_ranges()
    {
        Assert.Equal((150, 0.5f, 10), (5f.Remap(0, 10, 100, 200), 5f.Remap01(0, 10), MathExt.Lerp(0, 10, 1.5f)));
        // The tolerance grows with the numbers: a difference of 1 passes near 1000 with 0.001, but
        // 0 and 1 differ too much even with 0.1.
        Assert.True(MathExt.CompareFloats(1000, 1001, 0.001f));
        Assert.False(MathExt.CompareFloats(0, 1, 0.1f));
        Assert.True(5.InRange(5, 5));
        Assert.False((-3).IsEven());
        // The upper bound is exclusive, so -3 must not appear. A hundred draws make a wrong bound
        // very likely to show.
        for (int i = 0; i < 100; i++) Assert.InRange(RandomExt.Next(_game.App.Random, -5, -3), -5, -4);
    }

    /// <summary>
    /// One member is enough, since the test casts plain numbers to get its bit patterns.
    /// </summary>
    [Flags]
    private enum BindingFlag { None }
}
