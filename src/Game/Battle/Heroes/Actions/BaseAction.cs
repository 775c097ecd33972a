namespace Eightfold;

/// <summary>
/// Something that a hero can do. Its template says how this hero does it; the hero's animations tell it what happens
/// on the way.
/// </summary>
public abstract class BaseAction : SceneComponent
{
    private readonly List<IDisposable> _hearing = [];

    public PlayerController Player { get; private set; } = null!;

    protected BaseUnitState State => Player.State;

    protected PlayerState PlayerState => Player.PlayerState;

    protected UnitMovement Movement => Player.Movement;

    protected PlayerSpineController Spine => Player.SpineController;

    public virtual void Init(PlayerController player) => Player = player;

    /// <summary>Begins it, or goes on with it.</summary>
    /// <returns>False when that can't be now; nothing has happened then.</returns>
    public abstract bool Execute();

    /// <summary>Every action hears of every animation of the hero.</summary>
    protected internal virtual void StartAnimationPlayer(TrackEntry entry) { }

    /// <inheritdoc cref="StartAnimationPlayer"/>
    protected internal virtual void EndAnimationPlayer(TrackEntry entry) { }

    /// <inheritdoc cref="StartAnimationPlayer"/>
    protected internal virtual void CompleteAnimationPlayer(TrackEntry entry) { }

    /// <inheritdoc cref="StartAnimationPlayer"/>
    protected internal virtual void HandleEventPlayer(TrackEntry entry, string name) { }

    /// <summary>Listens to the hero's fight as long as the action is there.</summary>
    protected void Hears(CharacterEventType type, CharacterTriggerEvent.Heard heard) =>
        _hearing.Add(Player.CharacterTriggerEvent.RegisterTrigger(type, heard));

    protected override void OnTeardown()
    {
        foreach (var hearing in _hearing) hearing.Dispose();
    }

    /// <summary>What hurts in an effect is the hero's, and does what this says.</summary>
    protected void SetControllerAndDamage(SceneObject effect, IDamage source)
    {
        var found = new List<DamageController>();
        effect.GetAllInChildren(found, includeInactive: true);
        foreach (var hit in found)
        {
            hit.SetController(Player);
            hit.SetDamage(source);
        }
    }

    /// <summary>Where an effect of the hero lies; some copies are ready before the first is seen.</summary>
    protected string PrepareEffect(string name, int copies = 1)
    {
        var path = Player.PlayerHero.PathOfEffect(name);
        if (path != "" && World.Assets.Template(path) is { } template) SmartPool.Instance.Preload(template, copies);
        return path;
    }

    /// <summary>Shows an effect at the hero, turned as he is and in his colour.</summary>
    protected SceneObject ShowEffect(string effect) =>
        BattleFx.Instance.Play(effect, Player.Position2D, State.FlipChar, Player.Color);
}
