/*
 * Checks the counts of MerchantInventory and the entries that its Changed event leaves in a list.
 */
using static Twinsight.Game.ProductsHelper;

namespace Twinsight.Game.Tests;

public sealed class InventoryTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly MerchantInventory _inventory = new(new Products(Coins, Hint), new DevicePrefsService());
    private readonly List<string> _changed = [];

    /// <summary>
    /// The count is read inside the event, so each entry shows the count after the change.
    /// </summary>
    public InventoryTests() => _inventory.Changed += product => _changed.Add($"{product.Uid} {_inventory.Count(product)}");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Only_changed_counts_are_reported()
    {
        Assert.False(_inventory.Had(Coins));
        // Reported although the count stays 0, because the player now counts as having had coins.
        _inventory.Set(Coins, 0);
        Assert.True(_inventory.Had(Coins));
        Assert.False(_inventory.Has(Coins));
        _inventory.Set(Coins, 0);
        _inventory.Give(Coins, 0);
        _inventory.Give(Coins, -5);
        _inventory.Give(new Product("coins"), 3);
        // Taking 5 of 3 is refused as a whole, so the 3 are still there for the last call.
        _inventory.Take(Coins, 5);
        _inventory.Take(Coins, -1);
        _inventory.Take(Coins, 3);
        Assert.Equal(["coins 0", "coins 3", "coins 0"], _changed);
    }

    [Fact]
    public void A_count_stops_at_the_largest_number()
    {
        // Adding 100 without a limit would overflow into a negative count.
        _inventory.Set(Coins, int.MaxValue - 1);
        _inventory.Give(Coins, 100);
        Assert.Equal(int.MaxValue, _inventory.Count(Coins));
    }
}
