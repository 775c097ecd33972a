namespace Eightfold;

/// <summary>
/// Action that a hero can perform, such as a jump or a skill. A template defines it for each hero, and the hero's
/// animation events drive it.
/// </summary>
public abstract class BaseAction : SceneComponent
{
    private readonly List<IDisposable> _subscriptions = [];

    public PlayerController Hero { get; private set; } = null!;

    protected UnitState State => Hero.State;

    protected PlayerState PlayerState => Hero.PlayerState;

    protected UnitMovement Movement => Hero.Movement;

    protected PlayerAnimator Animator => Hero.Animator;

    public virtual void Init(PlayerController hero) => Hero = hero;

    /// <summary>Starts or continues the action.</summary>
    /// <returns>False if the action isn't possible now. Nothing has changed then.</returns>
    public abstract bool Execute();

    /// <summary>Called when an animation of the hero starts, even if it belongs to another action.</summary>
    protected internal virtual void OnAnimationStart(TrackEntry entry) { }

    /// <summary>Called when an animation of the hero ends or is interrupted, even if it belongs to another action.</summary>
    protected internal virtual void OnAnimationEnd(TrackEntry entry) { }

    /// <summary>Called when an animation of the hero has played to its end, or completed a loop.</summary>
    protected internal virtual void OnAnimationComplete(TrackEntry entry) { }

    /// <summary>Called for each event in the hero's animations, even if the animation belongs to another action.</summary>
    protected internal virtual void OnAnimationEvent(TrackEntry entry, string name) { }

    /// <summary>Subscribes to a combat event of the hero until the action is destroyed.</summary>
    protected void Subscribe(CharacterEventType type, CombatEvents.Handler handler) =>
        _subscriptions.Add(Hero.CombatEvents.Subscribe(type, handler));

    protected override void OnTeardown()
    {
        foreach (var subscription in _subscriptions) subscription.Dispose();
    }

    /// <summary>Assigns the hero as the attacker, and a damage source, to all hitboxes of an effect.</summary>
    protected void InitHitboxes(SceneObject effect, IDamageProvider source)
    {
        var hitboxes = new List<DamageController>();
        effect.GetAllInChildren(hitboxes, includeInactive: true);
        foreach (var hitbox in hitboxes)
        {
            hitbox.SetOwner(Hero);
            hitbox.SetDamage(source);
        }
    }

    /// <summary>Returns the template path of one of the hero's effects, and adds instances of the effect to the object pool.</summary>
    protected string GetPreloadedEffectPath(string name, int instances = 1)
    {
        var path = Hero.PlayerHero.GetEffectPath(name);
        if (path != "" && World.Assets.Template(path) is { } template) SmartPool.Instance.Preload(template, instances);
        return path;
    }

    /// <summary>Shows an effect at the hero's position, in the hero's direction and colour.</summary>
    protected SceneObject ShowEffect(string effect) =>
        BattleFx.Instance.Play(effect, Hero.Position2D, State.IsFacingLeft, Hero.Color);
}
