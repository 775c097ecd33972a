using System.Numerics;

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
    protected void SetControllerAndDamage(SceneObject? effect, IDamage source)
    {
        if (effect == null) return;
        var found = new List<DamageController>();
        effect!.GetAllInChildren(found, includeInactive: true);
        foreach (var hit in found) hit.Set(Player, source);
    }

    /// <summary>Shows an effect at the hero, turned as he is.</summary>
    protected SceneObject? ShowEffect(Template? effect, Vector2 offset = default)
    {
        var place = Player.Position2D + offset with { X = offset.X * Movement.DirX };
        return SmartPool.Instance.Spawn(effect, new Vector3(place, 0), Quaternion.Identity, new Vector3(Movement.DirX, 1, 1));
    }
}
