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
    public void An_exchange_happens_whole_or_not_at_all()
    {
        var hints = new Purchase("hints", [new(Hint, 3)], new Price(new Valuable(Coins, 10)));
        var shop = new MerchantController(_inventory, new Purchases(hints));
        _inventory.Set(Coins, 17);
        Assert.True(shop.Buy("hints"));
        Assert.Same(hints, shop.LastPurchase);
        Assert.False(shop.Buy("hints"));
        Assert.False(shop.Buy("castle"));
        Assert.Equal((7, 3), (shop.Count("coins"), shop.Count("hint")));
    }

    [Fact]
    public void Goods_made_at_run_time_stand_behind_the_catalogue()
    {
        var products = new DynamicProducts(new Products(Coins));
        var gem = products.Add("gem");
        Assert.Same(gem, products.Add("gem"));
        Assert.Same(gem, products.Get("gem"));
        Assert.Same(Coins, products.Get("coins"));
        Assert.False(products.Contains("coins"));
        Assert.Equal(1, products.Remove("gem"));
        Assert.Null(products.Get("gem"));
    }

    [Fact]
    public void Of_several_goods_those_are_taken_that_can_be_paid()
    {
        _inventory.Set(Coins, 10);
        _inventory.Set(Hint, 1);
        _changed.Clear();
        _inventory.Take([new(Coins, 10), new(Hint, 2)]);
        Assert.Equal(["coins 0"], _changed);
        Assert.Equal(1, _inventory.Count(Hint));
    }
}
