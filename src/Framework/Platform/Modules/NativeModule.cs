/*
 * Maps method names to delegates so that callers can reach a device function by text. Do registers
 * a method without a result and Answer one with a result; both wrap the typed delegate in one
 * common shape that takes an object array. Call goes through Invoke, which finds the entry, and As
 * checks each argument before the delegate runs.
 */
namespace Twinsight.Framework.Platform;

/// <summary>A module of the device: a table of methods, found by their exact name and the number of their arguments.</summary>
public class NativeModule
{
    private readonly Dictionary<(string Method, int Arguments), Func<object[], object?>> _methods = [];

    /// <summary>Calls a method that answers nothing, or whose answer nobody needs.</summary>
    public void Call(string method, params object[] arguments) => Invoke(method, arguments);

    /// <summary>
    /// A null answer fails this test, so a method registered with Do can only be called through the
    /// version without a type.
    /// </summary>
    public T Call<T>(string method, params object[] arguments) => Invoke(method, arguments) is T answer
        ? answer
        : throw new InvalidCastException($"The module's method '{method}' does not answer with a {typeof(T).Name}.");

    public void Do(string method, Action call) => Add(method, 0, _ => { call(); return null; });

    public void Do<T>(string method, Action<T> call) => Add(method, 1, a => { call(As<T>(method, a[0])); return null; });

    public void Do<T1, T2>(string method, Action<T1, T2> call) => Add(method, 2, a => { call(As<T1>(method, a[0]), As<T2>(method, a[1])); return null; });

    public void Do<T1, T2, T3>(string method, Action<T1, T2, T3> call) =>
        Add(method, 3, a => { call(As<T1>(method, a[0]), As<T2>(method, a[1]), As<T3>(method, a[2])); return null; });

    public void Answer<TResult>(string method, Func<TResult> call) => Add(method, 0, _ => call());

    public void Answer<T, TResult>(string method, Func<T, TResult> call) => Add(method, 1, a => call(As<T>(method, a[0])));

    /// <summary>
    /// The match is by runtime type: an int given for a long throws instead of being widened.
    /// </summary>
    private static T As<T>(string method, object argument) => argument is T value
        ? value
        : throw new ArgumentException($"The module's method '{method}' takes a {typeof(T).Name} where it was given '{argument}'.");

    /// <summary>
    /// Registering the same name with another argument count adds an overload; repeating both
    /// throws.
    /// </summary>
    private void Add(string method, int arguments, Func<object[], object?> call) => _methods.Add((method, arguments), call);

    private object? Invoke(string method, object[] arguments) => _methods.TryGetValue((method, arguments.Length), out var call)
        ? call(arguments)
        : throw new MissingMethodException($"{GetType().Name} has no method '{method}' with {arguments.Length} arguments.");
}
