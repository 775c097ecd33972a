using System.Numerics;

namespace Eightfold;

/// <summary>Swing of a melee attack: activates a hitbox, and shows its slash effect, between two animation events.</summary>
public sealed class MeleeHit : AttackAction
{
    private MeleeController? _hitbox;

    public MeleeHit() => (StartEvent, EndEvent) = ("hit_on", "hit_off");

    /// <summary>Slash effect. Empty for none.</summary>
    public string SlashEffect { get; set; } = "";

    /// <summary>Skeleton part whose tip the hitbox follows. Empty to keep the hitbox at the unit's feet.</summary>
    public string SkeletonPart { get; set; } = "";

    /// <summary>Centre of the hitbox relative to the skeleton part or the unit's feet, for a unit that faces right.</summary>
    public Vector2 Center { get; set; }

    public Vector2 Size { get; set; }

    public HitWeight Weight { get; set; }

    protected internal override void UseCostumeEffects(Func<string, int, string> getPreloadedPath) => SlashEffect = getPreloadedPath(SlashEffect, 1);

    protected internal override void Execute(AttackRunner attack)
    {
        _hitbox = attack.TakeHitbox(IsSimultaneous);
        _hitbox.OrNull()?.Begin(this, attack);
    }

    protected internal override void End(AttackRunner attack)
    {
        _hitbox.OrNull()?.End();
        _hitbox = null;
    }
}
