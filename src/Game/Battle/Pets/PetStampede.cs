using System.Numerics;

namespace Eightfold;

/// <summary>Runs to and fro around its hero for a while, over whoever stands there, and keeps much from him. Its guard is a row of its own.</summary>
public sealed class PetStampede : PetSkill
{
    /// <summary>How far from its hero it turns.</summary>
    private const float Turns = 2.5f;

    private const int GuardRow = 1;

    private Routine? _running;

    /// <summary>What hurts on it meanwhile.</summary>
    [FromTemplate] private SceneObject BoxDamage { get; set; } = null!;

    public override void CastSkill()
    {
        Pet.ExecuteCastSkill();
        Bless(GuardRow);
        _running = Start(Run());
    }

    public override void ForceStopSkill()
    {
        if (_running is not { IsRunning: true }) return;
        _running.Stop();
        Finish();
    }

    protected override void Finish()
    {
        BoxDamage.ActiveSelf = false;
        base.Finish();
    }

    private IEnumerator<Wait> Run()
    {
        BoxDamage.ActiveSelf = true;
        var side = Body.Movement.DirX;
        for (var time = 0f; time <= InfoSkill.Duration; time += World.Time.Delta)
        {
            var turn = Pet.Hero.Position2D.X + side * Turns;
            if ((turn - Body.Position2D.X) * side <= 0) side = -side;
            Pet.MoveToTarget(new Vector2(Pet.Hero.Position2D.X + side * (Turns + 1), 0));
            yield return Wait.NextFrame;
        }
        Finish();
    }
}
