namespace Eightfold;

/// <summary>Tells a pet's skill what its animations come to.</summary>
public sealed class PetSpineController(PetBaseCharacterController body) : SpineController(body)
{
    protected override void HandleEvent(TrackEntry entry, string name) => body.PetController.Skill.HandleEvent(entry, name);

    protected override void CompleteAnimation(TrackEntry entry) => body.PetController.Skill.CompleteAnimation(entry);
}
