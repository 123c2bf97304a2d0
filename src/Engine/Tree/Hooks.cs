namespace Twinsight.Engine;

/// <summary>The hooks that a component type overrides. The others are never called.</summary>
[Flags]
internal enum Hooks
{
    None = 0,
    Create = 1 << 0,
    Enable = 1 << 1,
    Start = 1 << 2,
    FixedUpdate = 1 << 3,
    Update = 1 << 4,
    LateUpdate = 1 << 5,
    Resize = 1 << 6,
    Disable = 1 << 7,
    Destroy = 1 << 8,
    Quit = 1 << 9,
    Focus = 1 << 10,
    SceneLoaded = 1 << 11,
}
