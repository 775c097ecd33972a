using System.Numerics;

namespace Eightfold;

/// <summary>Visual effects that show the status effects of a unit.</summary>
public static class StatusLook
{
    /// <summary>Body size for which the visuals are designed.</summary>
    private static readonly Vector2 Drawn = new(0.9f, 2.2f);

    /// <summary>Distance by which the visuals extend beyond the body on both sides together.</summary>
    private const float Beyond = 0.8f;

    /// <summary>Maximum scale. Without it, drops and flames on giant units would be as large as a hero.</summary>
    private const float Largest = 1.8f;

    /// <summary>Tag of visuals that keep their proportions on all units.</summary>
    private const string Sign = "sign";

    private static readonly Dictionary<VfxEffectDisplay, (string Own, string Common)> Names = [];

    /// <summary>Returns null for effects without a visual.</summary>
    public static Template? Find(VfxEffectDisplay key)
    {
        if (!Names.TryGetValue(key, out var name))
            Names[key] = name = ($"effectgfx/status/{key.EffectId}_{key.VfxType}", $"effectgfx/status/{key.EffectId}");
        return World.Assets.GetOptional<Template>(name.Own) ?? World.Assets.GetOptional<Template>(name.Common);
    }

    /// <summary>Scales a visual to the body of the unit and centres it there.</summary>
    public static void Fit(SceneObject look, BaseCharacterController bearer)
    {
        if (bearer.LinksHelper.AnimationCollider.OrNull() is not { } body) return;
        var height = Math.Min(Largest, body.Size.Y / Drawn.Y);
        look.Transform.LocalScale = new Vector3(look.Tag == Sign ? height : Math.Min(Largest, (body.Size.X + Beyond) / (Drawn.X + Beyond)), height, 1);
        look.Transform.LocalPosition += new Vector3(body.Offset.X, body.Offset.Y - body.Size.Y / 2, 0);
    }
}
