using Twinsight.Engine;

namespace Twinsight.Framework.UI.Windows;

/// <summary>Names a blueprint among the program's resources, which is taken from there when it is first needed.</summary>
/// <param name="Object">The resource's path.</param>
/// <param name="TypeStr">The full name of the class that the blueprint makes.</param>
public sealed record ViewData(string Object, string TypeStr)
{
    public Blueprint? View => Object.Length == 0 ? null : App.Current.Resources.Load<Blueprint>(Object);

    /// <summary>Whether it can stand for a class: it makes that class or one that it derives from.</summary>
    public bool IsSuitable(Type type)
    {
        if (Object.Length == 0 || TypeStr.Length == 0) return false;
        for (var known = type; known != null; known = known.BaseType)
            if (known.FullName == TypeStr) return true;
        return false;
    }
}
