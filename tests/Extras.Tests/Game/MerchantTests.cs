/*
 * Checks the shop's rules on a real inventory: buying with a price, taking several products, and
 * products that are defined while the game runs. The inventory's change event is recorded as text,
 * with the count after the change, so that a test can see exactly which products were touched.
 */
using static Twinsight.Game.ProductsHelper;

namespace Twinsight.Extras.Tests;

public sealed class MerchantTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly MerchantInventory _inventory = new(new Products(Coins, Hint), new DevicePrefsService());
    private readonly List<string> _changed = [];

    public MerchantTests() => _inventory.Changed += product => _changed.Add($"{product.Uid} {_inventory.Count(product)}");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_purchase_succeeds_completely_or_changes_nothing()
    {
        var hints = new Purchase("hints", [new(Hint, 3)], new Price(new Valuable(Coins, 10)));
        var shop = new MerchantController(_inventory, new Purchases(hints));
        // 17 coins pay for one purchase at 10. The remaining 7 are too few for a second, which
        // must then leave both counts as they are.
        _inventory.Set(Coins, 17);
        Assert.True(shop.Buy("hints"));
        Assert.Same(hints, shop.LastPurchase);
        Assert.False(shop.Buy("hints"));
        Assert.False(shop.Buy("castle"));
        Assert.Equal((7, 3), (shop.Count("coins"), shop.Count("hint")));
    }

    [Fact]
    public void Products_can_be_added_and_removed_at_run_time()
    {
        var products = new DynamicProducts(new Products(Coins));
        var gem = products.Add("gem");
        Assert.Same(gem, products.Add("gem"));
        Assert.Same(gem, products.Get("gem"));
        Assert.Same(Coins, products.Get("coins"));
        // Get falls back to the fixed products, but Contains looks only at those added at run
        // time.
        Assert.False(products.Contains("coins"));
        Assert.Equal(1, products.Remove("gem"));
        Assert.Null(products.Get("gem"));
    }

    [Fact]
    public void Taking_several_products_takes_only_those_with_a_sufficient_amount()
    {
        _inventory.Set(Coins, 10);
        _inventory.Set(Hint, 1);
        // Drops whatever the two Set calls recorded, so that only Take is judged.
        _changed.Clear();
        // Unlike a purchase, this isn't all or nothing: the 10 coins go, while the hint is skipped
        // because 2 are asked and 1 is held.
        _inventory.Take([new(Coins, 10), new(Hint, 2)]);
        Assert.Equal(["coins 0"], _changed);
        Assert.Equal(1, _inventory.Count(Hint));
    }
}
