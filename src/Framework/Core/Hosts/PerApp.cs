using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>The state of a static service. One process may run several apps, one after the other, and each begins anew.</summary>
public sealed class PerApp<T>(Func<T> create)
{
    private (App App, T Value)? _known;

    public T Value
    {
        get
        {
            var app = App.Current;
            if (_known is { } known && known.App == app) return known.Value;
            var value = create();
            _known = (app, value);
            return value;
        }
        set => _known = (App.Current, value);
    }
}
