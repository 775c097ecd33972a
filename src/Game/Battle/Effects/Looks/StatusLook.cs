using System.Numerics;

namespace Eightfold;

/// <summary>How status effects are seen on whoever has them.</summary>
public static class StatusLook
{
    /// <summary>Of the body around which they are drawn, and how far they reach beyond its breadth.</summary>
    private static readonly Vector2 Drawn = new(0.9f, 2.2f);
    private const float Beyond = 0.8f;

    /// <summary>On the largest, drops and flames would be as large as a hero.</summary>
    private const float Largest = 1.8f;

    /// <summary>The tag of those that keep their shape, whatever that of their bearer is.</summary>
    private const string Sign = "sign";

    private static readonly Dictionary<VfxEffectDisplay, (string Own, string Common)> Names = [];

    /// <summary>Null for what isn't seen.</summary>
    public static Template? Find(VfxEffectDisplay key)
    {
        if (!Names.TryGetValue(key, out var name))
            Names[key] = name = ($"effectgfx/status/{key.EffectId}_{key.VfxType}", $"effectgfx/status/{key.EffectId}");
        return World.Assets.GetOptional<Template>(name.Own) ?? World.Assets.GetOptional<Template>(name.Common);
    }

    /// <summary>Puts it around its bearer, who may be low and long.</summary>
    public static void Fit(SceneObject look, BaseCharacterController bearer)
    {
        if (bearer.LinksHelper.AnimationCollider.OrNull() is not { } body) return;
        var height = Math.Min(Largest, body.Size.Y / Drawn.Y);
        look.Transform.LocalScale = new Vector3(look.Tag == Sign ? height : Math.Min(Largest, (body.Size.X + Beyond) / (Drawn.X + Beyond)), height, 1);
        look.Transform.LocalPosition += new Vector3(body.Offset.X, body.Offset.Y - body.Size.Y / 2, 0);
    }
}
