namespace Eightfold;

/// <summary>Animated figure of a pet in menus, young or adult.</summary>
public sealed class PetFigure : SceneComponent
{
    /// <summary>Glow around the pet, in the colour of its magic.</summary>
    [FromTemplate] private Image? Glow { get; set; }

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    /// <summary>Creates a sample of a pet, newly hatched or adult.</summary>
    public static Pet CreateSample(int petId, bool isAdult = false) =>
        new() { PetId = petId, Level = isAdult ? ItemRecords.Find(ResourceType.Pet, petId)!.AdultLevel : 1, PassiveSkillId = -1 };

    public void Show(Pet pet)
    {
        Skeleton.Data = World.Assets.Get<SkeletonData>(ItemRecords.Find(ResourceType.Pet, pet.PetId)!.NameKey);
        if (pet.IsAdult) Skeleton.ApplySkins("grown");
        else Skeleton.ApplySkins();
        if (Skeleton.CurrentAnimation(0) != "idle") Skeleton.Play(0, "idle", loop: true);
        if (Glow.OrNull() is { } light) light.Color = Skeleton.EffectiveGlow with { A = light.Color.A };
    }

    /// <summary>Plays a happy animation once.</summary>
    public void PlayHappyAnimation()
    {
        Skeleton.Play(0, "attack2");
        Skeleton.Queue(0, "idle", loop: true);
    }
}
