using System.Numerics;

namespace Eightfold;

/// <summary>Beam between an enemy and its target. It damages the target at intervals, at any distance.</summary>
public sealed class Drink : Cue
{
    private Lent _thread;
    private double _next;

    /// <summary>Template of the beam: one world unit long, pointing to the right.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Part of the enemy's skeleton at which the beam begins.</summary>
    public string From { get; set; } = "chest";

    /// <summary>Seconds between two hits.</summary>
    public float Apart { get; set; } = 1;

    protected internal override void Do(StrikePlayer strike)
    {
        (_thread, _next) = (new Lent(BattleFx.Instance.Play(Effect, strike.Unit.Middle, color: strike.Unit.Color)), World.Time.Now + Apart / 2);
        Stay(strike);
    }

    /// <summary>Updates the beam each frame. If the player switches heroes, it continues with the new hero.</summary>
    protected internal override void Stay(StrikePlayer strike)
    {
        if (_thread.Copy is not { } thread || strike.Unit.OrNull() is not EnemyController unit) return;
        if (unit.Target.OrNull() is not { State.IsDead: false } prey)
        {
            End(strike);
            return;
        }
        var heart = unit.SkeletonAnimation.Part(From)?.Position ?? unit.Middle;
        var way = prey.Middle - heart;
        thread.Transform.Place(new Vector3(heart, 0), Rotations.FromEuler(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI));
        thread.Transform.LocalScale = new Vector3(way.Length(), 1, 1);
        if (World.Time.Now < _next) return;
        _next = World.Time.Now + Apart;
        if (prey.TakesHits) prey.TakeDamage.Execute(unit.GetDamage(Part < 0 ? strike.Index : Part));
    }

    protected internal override void End(StrikePlayer strike) => _thread.GiveBack();
}
