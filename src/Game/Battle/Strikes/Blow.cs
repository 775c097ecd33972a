using System.Numerics;

namespace Eightfold;

/// <summary>Activates a melee hitbox, with its slash effect, between two animation events.</summary>
public sealed class Blow : Cue
{
    private MeleeController? _blade;

    public Blow() => (On, Until) = ("hit_on", "hit_off");

    /// <summary>Slash effect. Empty for none.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Skeleton part whose tip the hitbox follows. Empty to keep the hitbox at the unit's feet.</summary>
    public string From { get; set; } = "";

    /// <summary>Centre of the hitbox relative to that point, for a unit that faces right.</summary>
    public Vector2 Center { get; set; }

    public Vector2 Size { get; set; }

    public HitWeight Weight { get; set; }

    protected internal override void Dress(Func<string, int, string> find) => Effect = find(Effect, 1);

    protected internal override void Do(StrikePlayer strike)
    {
        _blade = strike.TakeBlade(IsAlong);
        _blade.OrNull()?.Begin(this, strike);
    }

    protected internal override void End(StrikePlayer strike)
    {
        _blade.OrNull()?.End();
        _blade = null;
    }
}
