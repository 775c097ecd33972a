namespace Eightfold;

/// <summary>Spawns effects at given frames of a unit's animations. Costumes may replace these effects.</summary>
public sealed class FrameEffectPlayer : SceneComponent
{
    private readonly List<(TrackEntry Entry, FrameEffect Effect)> _queue = new(4);

    /// <summary>Visible effects that end with their animation.</summary>
    private readonly List<(TrackEntry Entry, PoolHandle Effect)> _boundEffects = new(2);

    /// <summary>Attachment points at skeleton parts, for effects that follow them.</summary>
    private readonly Dictionary<FrameEffect, Transform> _anchors = [];

    private BaseCharacterController _unit = null!;

    public List<FrameEffect> Effects { get; } = [];

    private Skeleton Skeleton => _unit.SkeletonAnimation;

    protected override void OnCreated()
    {
        _unit = Object.GetInParents<BaseCharacterController>()!;
        Skeleton.Started.Add(QueueEffects).AddTo(this);
        Skeleton.Ended.Add(EndBoundEffects).AddTo(this);
    }

    protected override void OnLateFrame()
    {
        for (var i = _queue.Count - 1; i >= 0; i--)
        {
            var (entry, effect) = _queue[i];
            var isPlaying = Skeleton.CurrentEntry(entry.TrackIndex) == entry;
            // A sleeping enemy is frozen in the first frame of its entrance.
            if (isPlaying && (entry.Time * 60 < effect.Frame || Skeleton.TimeScale == 0)) continue;
            _queue.RemoveAt(i);
            if (!isPlaying) continue;
            var instance = SpawnEffect(effect);
            if (effect.EndsWithAnimation) _boundEffects.Add((entry, new PoolHandle(instance)));
        }
    }

    private void QueueEffects(TrackEntry entry)
    {
        for (var i = _queue.Count - 1; i >= 0; i--)
            if (_queue[i].Entry == entry)
                _queue.RemoveAt(i);
        foreach (var effect in Effects)
            if (effect.Anim == entry.Name && AppliesToUnit(effect.ApplyFor)) _queue.Add((entry, effect));
    }

    private void EndBoundEffects(TrackEntry entry)
    {
        for (var i = _boundEffects.Count - 1; i >= 0; i--)
        {
            if (_boundEffects[i].Entry != entry) continue;
            _boundEffects[i].Effect.Return();
            _boundEffects.RemoveAt(i);
        }
    }

    private bool AppliesToUnit(EliteFilter filter) =>
        filter == EliteFilter.Both || filter == EliteFilter.MiniBoss == _unit.OrNull() is EnemyController { IsElite: true };

    private SceneObject SpawnEffect(FrameEffect effect)
    {
        var anchor = Skeleton.Part(effect.Part) is { } part ? part.Tip : _unit.Position2D;
        var instance = BattleFx.Instance.Play(_unit.GetEffectPath(effect.Effect), anchor, _unit.State.IsFacingLeft, _unit.Color);
        instance.Transform.LocalScale *= _unit.Transform.LocalScale.X;
        if (effect.IsChild) instance.Transform.SetParent(effect.Part == "" ? _unit.Transform : AnchorOf(effect));
        _unit.OnFrameEffectSpawned(effect, instance);
        return instance;
    }

    private Transform AnchorOf(FrameEffect effect)
    {
        if (!_anchors.TryGetValue(effect, out var anchor))
        {
            _anchors[effect] = anchor = new SceneObject(effect.Part, Skeleton.Transform).Transform;
            anchor.Object.Add<PartFollower>(follower =>
                (follower.PartName, follower.FollowsTip, follower.FollowsRotation) = (effect.Part, true, effect.FollowsRotation));
        }
        return anchor;
    }
}

/// <summary>Effect that is spawned at a frame of an animation.</summary>
public sealed class FrameEffect
{
    public string Anim { get; set; } = "";

    /// <summary>Frame of the animation, at 60 frames per second.</summary>
    public int Frame { get; set; }

    /// <summary>Path of the effect. For heroes, the name is enough: the costume's effect has priority over the hero's own.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Skeleton part at whose tip the effect spawns. Empty for the unit's position.</summary>
    public string Part { get; set; } = "";

    /// <summary>Whether the effect follows the unit or the skeleton part.</summary>
    public bool IsChild { get; set; }

    /// <summary>Whether the effect also rotates with the skeleton part.</summary>
    public bool FollowsRotation { get; set; }

    /// <summary>Whether the effect disappears as soon as the animation ends or is interrupted.</summary>
    public bool EndsWithAnimation { get; set; }

    public EliteFilter ApplyFor { get; set; }
}

/// <summary>Enemies for which an effect is played. Normal enemies and elites share animations.</summary>
public enum EliteFilter
{
    Both,
    Normal,

    /// <summary>Elites.</summary>
    MiniBoss,
}
