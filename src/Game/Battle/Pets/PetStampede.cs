using System.Numerics;

namespace Eightfold;

/// <summary>
/// Runs back and forth around the hero for a while and damages enemies on the way. Meanwhile the hero is protected by
/// an effect, which has its own row in the skill's sheet.
/// </summary>
public sealed class PetStampede : PetSkill
{
    /// <summary>Distance from the hero at which the pet turns round.</summary>
    private const float Turns = 2.5f;

    private const int GuardRow = 1;

    private Routine? _running;

    /// <summary>Hitbox that is active while the pet runs.</summary>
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
