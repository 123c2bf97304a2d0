namespace Twinsight.Framework.Core;

/// <summary>JSON of an object's public fields alone, for records whose properties are computed.</summary>
public sealed class LumenJsonProvider() : JsonProviderBase(JsonFormat.FieldsOnly);
