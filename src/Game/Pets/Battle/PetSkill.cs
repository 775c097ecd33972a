namespace Eightfold;

/// <summary>What a pet does by itself now and then. Its sheet says how often and how hard, its template how it looks.</summary>
public abstract class PetSkill : SceneComponent
{
    /// <summary>Seconds until a pet that has just come does it for the first time.</summary>
    private const float StartCooldown = 5;

    private Cooldown _cooldown = new();

    public string SkillAnimation { get; set; } = "attack";

    public InfoSkill InfoSkill { get; private set; } = null!;

    /// <summary>Whom it has to be near when it begins.</summary>
    public virtual BaseCharacterController? Target => Pet.Hero;

    protected PetController Pet { get; private set; } = null!;

    protected PetBaseCharacterController Body => Pet.PetBaseCharacterController;

    /// <summary>The animation that is under way.</summary>
    protected TrackEntry? Entry { get; private set; }

    /// <summary>All that hurts on the pet is its own.</summary>
    public virtual void Init(PetController pet)
    {
        (Pet, InfoSkill) = (pet, pet.GetInfoSkill(0));
        var hits = new List<DamageController>();
        Object.GetAllInChildren(hits, includeInactive: true);
        foreach (var hit in hits)
        {
            hit.SetController(Body, reload: true);
            hit.Color = pet.Color;
        }
        _cooldown.Begin();
        _cooldown.Extend(StartCooldown - InfoSkill.TimeCooldown);
    }

    /// <summary>Nobody fights on for a hero who has fallen.</summary>
    public virtual bool CanCastSkill() => _cooldown.IsOver(InfoSkill.TimeCooldown) && !Pet.Hero.State.IsDead;

    public virtual void CastSkill()
    {
        Pet.ExecuteCastSkill();
        Play(SkillAnimation);
    }

    /// <summary>Its pet leaves the field. What takes long ends here; all else is played to its end.</summary>
    public virtual void ForceStopSkill() { }

    internal void HandleEvent(TrackEntry entry, string name)
    {
        if (entry == Entry) Happen(name);
    }

    internal void CompleteAnimation(TrackEntry entry)
    {
        if (entry == Entry && !entry.Loop) Complete();
    }

    protected void Play(string animation) => Entry = Body.SpineController.CallAnimSkill(animation, SpineController.MainTrack);

    /// <summary>The animation says that it is time for something.</summary>
    protected virtual void Happen(string name) { }

    protected virtual void Complete() => Finish();

    /// <summary>The wait for the next time begins when it is over.</summary>
    protected virtual void Finish()
    {
        Entry = null;
        _cooldown.Begin();
        Pet.OnCastSkillFinish();
    }
}
