namespace Eightfold;

/// <summary>What a pet does by itself now and then. Its sheet says how often and how hard, its template how it looks.</summary>
public abstract class PetSkill : SceneComponent
{
    /// <summary>Seconds until a pet that has just come does it for the first time.</summary>
    private const float StartCooldown = 5;

    private Cooldown _cooldown = new();

    /// <summary>How it does it.</summary>
    public AttackStep Step { get; set; } = new() { Animation = "attack" };

    public InfoSkill InfoSkill { get; private set; } = null!;

    /// <summary>Whom it has to be near when it begins.</summary>
    public virtual BaseCharacterController? Target => Pet.Hero;

    protected PetController Pet { get; private set; } = null!;

    protected PetBaseCharacterController Body => Pet.PetBaseCharacterController;

    protected StrikePlayer Strikes { get; private set; } = null!;

    /// <summary>All that hurts on the pet is its own.</summary>
    public virtual void Init(PetController pet)
    {
        (Pet, InfoSkill) = (pet, pet.GetInfoSkill(0));
        Strikes = new StrikePlayer(Body, Body) { Blade = Object.GetInChildren<MeleeController>(includeInactive: true), Track = SpineController.MainTrack };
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
        Play(Step);
    }

    /// <summary>Its pet leaves the field. What takes long ends here; all else is played to its end.</summary>
    public virtual void ForceStopSkill() { }

    internal void HandleEvent(TrackEntry entry, string name)
    {
        if (Strikes.Handle(entry, name)) Happen(name);
    }

    internal void CompleteAnimation(TrackEntry entry)
    {
        if (entry == Strikes.Entry && !entry.Loop) Complete();
    }

    /// <summary>Its hero gets what a row of its sheet gives him, unless he is leaving.</summary>
    protected void Bless(int row)
    {
        if (Pet.IsLeaving) return;
        foreach (var effect in Pet.GetInfoSkill(row).Effects) Pet.Hero.EffectManager.AddEffect(effect, Body.UnitGuid, Pet.GetDamage(row));
    }

    /// <summary>On legs it reaches nobody who flies or stands on a ledge higher than the skill goes: it would only run to and fro below him.</summary>
    protected BaseCharacterController? FindNearest(FindingNearestEnemy sensor, InfoSkill info) =>
        sensor.CalculateNearestEnemyLiving(Body.Position2D, Body.IsFlyingCharacter ? float.PositiveInfinity : info.MaxRange);

    /// <param name="row">Of its sheet, with what the hits bring.</param>
    protected void Play(AttackStep step, int row = 0)
    {
        Strikes.Aim = Target;
        Strikes.Begin(step, row);
    }

    /// <summary>The animation says that it is time for something.</summary>
    protected virtual void Happen(string name) { }

    protected virtual void Complete() => Finish();

    /// <summary>The wait for the next time begins when it is over.</summary>
    protected virtual void Finish()
    {
        Rest();
        Leave();
    }

    /// <summary>From now on it waits for the next time.</summary>
    protected void Rest() => _cooldown.Begin();

    /// <summary>Back to its hero.</summary>
    protected void Leave()
    {
        Strikes.End();
        Pet.OnCastSkillFinish();
    }
}
