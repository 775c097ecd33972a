using System.Numerics;

namespace Eightfold;

/// <summary>
/// Skill that runs back and forth around the hero for a while and damages enemies on the way. Meanwhile an effect
/// protects the hero. This effect has its own row in the skill's sheet.
/// </summary>
public sealed class PetStampedeSkill : PetSkill
{
    /// <summary>Distance from the hero at which the pet turns round.</summary>
    private const float TurnDistance = 2.5f;

    private const int ProtectionRow = 1;

    private Routine? _runRoutine;

    /// <summary>Hitbox that is active while the pet runs.</summary>
    [FromTemplate] private SceneObject BoxDamage { get; set; } = null!;

    public override void CastSkill()
    {
        Pet.BeginSkill();
        BuffHero(ProtectionRow);
        _runRoutine = Start(Run());
    }

    public override void EndLastingSkill()
    {
        if (_runRoutine is not { IsRunning: true }) return;
        _runRoutine.Stop();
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
        var side = Body.Movement.FacingDirection;
        for (var time = 0f; time <= Info.DurationSeconds; time += World.Time.Delta)
        {
            var turnX = Pet.Hero.Position2D.X + side * TurnDistance;
            if ((turnX - Body.Position2D.X) * side <= 0) side = -side;
            Pet.MoveTo(new Vector2(Pet.Hero.Position2D.X + side * (TurnDistance + 1), 0));
            yield return Wait.NextFrame;
        }
        Finish();
    }
}
