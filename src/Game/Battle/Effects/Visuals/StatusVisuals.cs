using System.Numerics;

namespace Eightfold;

/// <summary>Visual effects that show the status effects of a unit.</summary>
public static class StatusVisuals
{
    /// <summary>Body size for which the visuals are designed.</summary>
    private static readonly Vector2 DesignBodySize = new(0.9f, 2.2f);

    /// <summary>Total width by which a visual extends beyond the unit's body, both sides together.</summary>
    private const float HorizontalMargin = 0.8f;

    /// <summary>Maximum scale. Without a limit, drops and flames on giant units would be as large as a hero.</summary>
    private const float MaxScale = 1.8f;

    /// <summary>Tag of visuals that keep their proportions on all units.</summary>
    private const string FixedProportionsTag = "sign";

    private static readonly Dictionary<VfxEffectDisplay, (string Variant, string Common)> TemplatePaths = [];

    /// <summary>Returns the template of a status effect's visual, or null for effects without one.</summary>
    public static Template? Find(VfxEffectDisplay key)
    {
        if (!TemplatePaths.TryGetValue(key, out var paths))
            TemplatePaths[key] = paths = ($"effectgfx/status/{key.EffectId}_{key.VfxType}", $"effectgfx/status/{key.EffectId}");
        return World.Assets.GetOptional<Template>(paths.Variant) ?? World.Assets.GetOptional<Template>(paths.Common);
    }

    /// <summary>Scales a visual to the body of the unit and centres it there.</summary>
    public static void Fit(SceneObject visual, BaseCharacterController unit)
    {
        if (unit.Links.HitCollider.OrNull() is not { } body) return;
        var height = Math.Min(MaxScale, body.Size.Y / DesignBodySize.Y);
        visual.Transform.LocalScale = new Vector3(visual.Tag == FixedProportionsTag ? height
            : Math.Min(MaxScale, (body.Size.X + HorizontalMargin) / (DesignBodySize.X + HorizontalMargin)), height, 1);
        visual.Transform.LocalPosition += new Vector3(body.Offset.X, body.Offset.Y - body.Size.Y / 2, 0) - unit.Links.SkeletonOffset;
    }
}
