using System.Text.Json;
using Twinsight;

namespace Quorvane.Extensions;

/// <summary>Objects as JSON, as copies and as rich text.</summary>
public static class SystemObjectExt
{
    /// <summary>The object's public fields as JSON.</summary>
    public static string ToLumenJson(this object obj) => JsonSerializer.Serialize(obj, JsonFormat.FieldsOnly);

    /// <summary>A deep copy by way of the public fields.</summary>
    public static T? CopyByLumenJson<T>(this T obj) where T : notnull => obj.ToLumenJson().ParseLumenJson<T>();

    /// <summary>The object's public fields and properties as JSON.</summary>
    public static string ToRuntimeJson(this object obj) => JsonSerializer.Serialize(obj, JsonFormat.Standard);

    /// <summary>A deep copy by way of the public fields and properties.</summary>
    public static T? CopyByRuntimeJson<T>(this T obj) where T : notnull => obj.ToRuntimeJson().ParseJsonRuntime<T>();

    /// <summary>The object's text in a colour, for views that show rich text.</summary>
    public static string ToStringColorize(this object obj, SKColor color) =>
        $"<color=#{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}>{obj}</color>";

    public static string ToStringColorize(this object obj, SKColorF color) =>
        obj.ToStringColorize(new SKColor(ImageExt.ToByte(color.Red), ImageExt.ToByte(color.Green), ImageExt.ToByte(color.Blue), ImageExt.ToByte(color.Alpha)));

    public static string ToStringSized(this string str, float size) => $"<size={size}>{str}</size>";
}
