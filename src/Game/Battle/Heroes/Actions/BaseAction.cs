namespace Eightfold;

/// <summary>Action that a hero can perform. Its template configures it for this hero, and the hero's animation events drive it.</summary>
public abstract class BaseAction : SceneComponent
{
    private readonly List<IDisposable> _subscriptions = [];

    public PlayerController Player { get; private set; } = null!;

    protected BaseUnitState State => Player.State;

    protected PlayerState PlayerState => Player.PlayerState;

    protected UnitMovement Movement => Player.Movement;

    protected PlayerSpineController Spine => Player.SpineController;

    public virtual void Init(PlayerController player) => Player = player;

    /// <summary>Starts or continues the action.</summary>
    /// <returns>False if the action isn't possible now. Nothing has changed then.</returns>
    public abstract bool Execute();

    /// <summary>Called for all animations of the hero, including those of other actions.</summary>
    protected internal virtual void StartAnimationPlayer(TrackEntry entry) { }

    /// <inheritdoc cref="StartAnimationPlayer"/>
    protected internal virtual void EndAnimationPlayer(TrackEntry entry) { }

    /// <inheritdoc cref="StartAnimationPlayer"/>
    protected internal virtual void CompleteAnimationPlayer(TrackEntry entry) { }

    /// <inheritdoc cref="StartAnimationPlayer"/>
    protected internal virtual void HandleEventPlayer(TrackEntry entry, string name) { }

    /// <summary>Subscribes to a combat event of the hero until the action is destroyed.</summary>
    protected void Subscribe(CharacterEventType type, CharacterTriggerEvent.Handler handler) =>
        _subscriptions.Add(Player.CharacterTriggerEvent.RegisterTrigger(type, handler));

    protected override void OnTeardown()
    {
        foreach (var subscription in _subscriptions) subscription.Dispose();
    }

    /// <summary>Assigns the hero as the attacker, and a damage source, to all hitboxes of an effect.</summary>
    protected void SetControllerAndDamage(SceneObject effect, IDamage source)
    {
        var hitboxes = new List<DamageController>();
        effect.GetAllInChildren(hitboxes, includeInactive: true);
        foreach (var hitbox in hitboxes)
        {
            hitbox.SetController(Player);
            hitbox.SetDamage(source);
        }
    }

    /// <summary>Returns the path of a hero's effect, and creates pooled copies of it in advance.</summary>
    protected string PrepareEffect(string name, int copies = 1)
    {
        var path = Player.PlayerHero.PathOfEffect(name);
        if (path != "" && World.Assets.Template(path) is { } template) SmartPool.Instance.Preload(template, copies);
        return path;
    }

    /// <summary>Shows an effect at the hero's position, in the hero's direction and colour.</summary>
    protected SceneObject ShowEffect(string effect) =>
        BattleFx.Instance.Play(effect, Player.Position2D, State.IsFacingLeft, Player.Color);
}
