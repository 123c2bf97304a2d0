using Quorvane.Extensions;

namespace glintforge;

/// <summary>Has nothing of its own: what enumerations need is in <see cref="SystemEnumExt"/>.</summary>
public static class EnumExt;
