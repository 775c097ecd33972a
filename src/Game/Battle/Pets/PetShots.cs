namespace Eightfold;

/// <summary>Fires projectiles at an enemy when the animation reports an event. Further volleys choose a random target.</summary>
public sealed class PetShots : PetHunt
{
    private readonly List<BaseCharacterController> _living = [];
    private int _volleys;

    public int Volleys { get; set; } = 1;

    public override void CastSkill()
    {
        _volleys = 1;
        base.CastSkill();
    }

    protected override void Complete()
    {
        if (_volleys++ < Volleys && FindNext() is { } next)
        {
            Choose(next);
            Pet.FaceTarget(next.Position2D);
            Play(Step);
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
