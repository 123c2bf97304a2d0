namespace Twinsight.Framework.Core;

/// <summary>Declares the names of an enumeration's values as log tags.</summary>
[AttributeUsage(AttributeTargets.Enum)]
public sealed class ELogsEnumAttribute : Attribute;
