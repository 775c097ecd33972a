namespace Eightfold;

/// <summary>Forwards a pet's animation events to its skill.</summary>
public sealed class PetAnimator(PetUnit body) : UnitAnimator(body)
{
    protected override void OnAnimationEvent(TrackEntry entry, string name) => body.PetController.Skill.HandleEvent(entry, name);

    protected override void OnAnimationCompleted(TrackEntry entry) => body.PetController.Skill.CompleteAnimation(entry);
}
