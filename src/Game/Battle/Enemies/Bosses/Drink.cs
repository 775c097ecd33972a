using System.Numerics;

namespace Eightfold;

/// <summary>A thread between an enemy and whom it fights: every now and then it takes something from him, wherever he is.</summary>
public sealed class Drink : Cue
{
    private Lent _thread;
    private double _next;

    /// <summary>One unit long, to the right.</summary>
    public string Effect { get; set; } = "";

    /// <summary>The part of the figure from which it comes.</summary>
    public string From { get; set; } = "chest";

    /// <summary>Seconds from one gulp to the next.</summary>
    public float Apart { get; set; } = 1;

    protected internal override void Do(StrikePlayer strike)
    {
        (_thread, _next) = (new Lent(BattleFx.Instance.Play(Effect, strike.Unit.Middle, color: strike.Unit.Color)), World.Time.Now + Apart / 2);
        Stay(strike);
    }

    /// <summary>Who comes in for another one has it at once.</summary>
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
