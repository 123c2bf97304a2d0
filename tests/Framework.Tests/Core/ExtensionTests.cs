/*
 * Tests the list shuffle and the conversion of dates to numbers such as 20240229235959, which is
 * year, month, day, hour, minute and second written together.
 */
using Quorvane.Extensions;

namespace Twinsight.Framework.Tests.Core;

public sealed class ExtensionTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Shuffling_keeps_all_elements_and_does_not_change_a_list_of_two()
    {
        var list = Enumerable.Range(0, 50).ToList();
        list.ShuffleMe();
        Assert.NotEqual(Enumerable.Range(0, 50), list);
        Assert.Equal(Enumerable.Range(0, 50), list.Order());

        // Repeated because a random shuffle could leave two elements in place by chance.
        for (int i = 0; i < 20; i++)
        {
            List<int> two = [1, 2];
            two.ShuffleMe();
            Assert.Equal([1, 2], two);
        }
    }

    [Fact]
    public void Dates_convert_to_numbers_and_back_and_an_invalid_number_gives_the_default()
    {
        var date = new DateTime(2024, 2, 29, 23, 59, 59);
        Assert.Equal(20240229235959, date.ToSecondsPrecision());
        Assert.Equal(date, 20240229235959.FromSecondsPrecision(DateTime.MinValue));
        using var log = new LogLines();
        // The digits 13 stand where the month belongs, so no date can be made; the default is
        // returned and one line is logged.
        Assert.Equal(date, 20241329235959.FromSecondsPrecision(date));
        Assert.StartsWith("[GE] Can't create DateTime from 20241329235959: ", Assert.Single(log.All));
    }
}
