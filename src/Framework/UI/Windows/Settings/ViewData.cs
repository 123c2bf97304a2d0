using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Windows;

/// <summary>Names a blueprint among the program's resources, which is taken from there when it is first needed.</summary>
/// <param name="Object">The resource's path.</param>
/// <param name="TypeStr">The full name of the class that the blueprint makes.</param>
public sealed record ViewData(string Object, string TypeStr)
{
    private readonly Blueprint? _view;

    /// <summary>The blueprint that is named; one that is set here takes its place, and the names stay.</summary>
    [JsonIgnore]
    public Blueprint? View
    {
        get => _view ?? (Object.Length == 0 ? null : App.Current.Resources.Load<Blueprint>(Object));
        init => _view = value;
    }

    private bool IsSet => _view != null || Object.Length > 0;

    /// <summary>An entry for a blueprint that is at hand.</summary>
    public static ViewData Of(Blueprint blueprint) => new ViewData("", "").SetObject(blueprint);

    /// <summary>The entry with another blueprint and the name of its class.</summary>
    public ViewData SetObject(Blueprint blueprint) => this with { View = blueprint, TypeStr = blueprint.Type.FullName ?? "" };

    /// <summary>Whether it can stand for a class: it makes that class or one that it derives from.</summary>
    public bool IsSuitable(Type type)
    {
        if (!IsSet || TypeStr.Length == 0) return false;
        for (var known = type; known != null; known = known.BaseType)
            if (known.FullName == TypeStr) return true;
        return false;
    }
}
