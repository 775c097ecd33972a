namespace Eightfold;

/// <summary>How status effects are seen on whoever has them.</summary>
public static class StatusLook
{
    /// <summary>Null for what isn't seen.</summary>
    public static Template? Find(VfxEffectDisplay key)
    {
        var name = $"effectgfx/status/{key.EffectId}";
        return (key.VfxType >= 0 ? World.Assets.Try<Template>($"{name}_{key.VfxType}") : null) ?? World.Assets.Try<Template>(name);
    }
}
