namespace Eightfold;

/// <summary>How status effects are seen on whoever has them.</summary>
public static class StatusLook
{
    private static readonly Dictionary<VfxEffectDisplay, (string Own, string Common)> Names = [];

    /// <summary>Null for what isn't seen.</summary>
    public static Template? Find(VfxEffectDisplay key)
    {
        if (!Names.TryGetValue(key, out var name))
            Names[key] = name = ($"effectgfx/status/{key.EffectId}_{key.VfxType}", $"effectgfx/status/{key.EffectId}");
        return World.Assets.Try<Template>(name.Own) ?? World.Assets.Try<Template>(name.Common);
    }
}
