using System.Numerics;

namespace Eightfold;

/// <summary>Sends something at an enemy whenever its animation says so; in several volleys each may be for another one.</summary>
public sealed class PetShots : PetHunt
{
    private readonly List<BaseCharacterController> _living = [];
    private int _volleys;

    public string Bullet { get; set; } = "";

    /// <summary>The part of the figure that they leave.</summary>
    public string From { get; set; } = "head";

    public int Volleys { get; set; } = 1;

    /// <summary>Degrees by which they leave above their aim.</summary>
    public float Rise { get; set; }

    public HitWeight Weight { get; set; } = HitWeight.Light;

    public override void CastSkill()
    {
        _volleys = 1;
        base.CastSkill();
    }

    protected override void Happen(string name)
    {
        if (name != "shoot" || Prey is not { } prey) return;
        Pet.FaceTarget(prey.Position2D);
        var muzzle = Body.SkeletonAnimation.Part(From)!.Tip;
        var shot = BattleFx.Instance.Play(Bullet, muzzle, Body.State.FlipChar, Pet.Color).Get<Bullet>()!;
        (shot.Weight, shot.Color) = (Weight, Pet.Color);
        shot.SetController(Body);
        shot.SetDamage(Body);
        shot.Aim(prey, Rise);
    }

    protected override void Complete()
    {
        if (_volleys++ < Volleys && FindNext() is { } next)
        {
            Choose(next);
            Pet.FaceTarget(next.Position2D);
            Play(SkillAnimation);
        }
        else Finish();
    }

    [return: AliveOrNull]
    private BaseCharacterController? FindNext()
    {
        _living.Clear();
        Sensor.CalculateAnyEnemiesLiving(_living);
        return _living.Count == 0 ? null : _living[RandNumber.Random(0, _living.Count)];
    }
}
