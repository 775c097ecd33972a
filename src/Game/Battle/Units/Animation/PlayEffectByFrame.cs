namespace Eightfold;

/// <summary>Spawns effects at given frames of a unit's animations. Costumes may replace these effects.</summary>
public sealed class PlayEffectByFrame : SceneComponent
{
    private readonly List<(TrackEntry Entry, FrameEffect Effect)> _queue = new(4);

    /// <summary>Attachment points at skeleton parts, for effects that follow them.</summary>
    private readonly Dictionary<FrameEffect, Transform> _places = [];

    private BaseCharacterController _unit = null!;

    public List<FrameEffect> Effects { get; } = [];

    private Skeleton Skeleton => _unit.SkeletonAnimation;

    protected override void OnCreated()
    {
        _unit = Object.GetInParents<BaseCharacterController>()!;
        Skeleton.Started.Add(Queue).AddTo(this);
    }

    protected override void OnLateFrame()
    {
        for (var i = _queue.Count - 1; i >= 0; i--)
        {
            var (entry, effect) = _queue[i];
            var isPlaying = Skeleton.Current(entry.Track) == entry;
            if (isPlaying && entry.Time * 60 < effect.Frame) continue;
            _queue.RemoveAt(i);
            if (isPlaying) Show(effect);
        }
    }

    private void Queue(TrackEntry entry)
    {
        for (var i = _queue.Count - 1; i >= 0; i--)
            if (_queue[i].Entry == entry)
                _queue.RemoveAt(i);
        foreach (var effect in Effects)
            if (effect.Anim == entry.Name && IsApplyFor(effect.ApplyFor)) _queue.Add((entry, effect));
    }

    private bool IsApplyFor(Apply applyFor) => applyFor == Apply.Both || applyFor == Apply.MiniBoss == _unit.OrNull() is EnemyController { IsSpecial: true };

    private void Show(FrameEffect effect)
    {
        var place = Skeleton.Part(effect.Part) is { } part ? part.Tip : _unit.Position2D;
        var shown = BattleFx.Instance.Play(_unit.PathOfEffect(effect.Effect), place, _unit.State.FlipChar, _unit.Color);
        shown.Transform.LocalScale *= _unit.Transform.LocalScale.X;
        if (effect.IsChild) shown.Transform.SetParent(effect.Part == "" ? _unit.Transform : PlaceOf(effect));
        _unit.OnPlayEffectByFrameSpawn(effect, shown);
    }

    private Transform PlaceOf(FrameEffect effect)
    {
        if (!_places.TryGetValue(effect, out var place))
        {
            _places[effect] = place = new SceneObject(effect.Part, Skeleton.Transform).Transform;
            place.Object.Add<PartFollower>(follower => (follower.Part, follower.AtTip, follower.FollowsRotation) = (effect.Part, true, effect.Turns));
        }
        return place;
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
    public bool Turns { get; set; }

    public Apply ApplyFor { get; set; }
}

/// <summary>Selects whether an effect is for normal enemies, elites or both, as they share animations.</summary>
public enum Apply
{
    Both,
    Normal,
    MiniBoss,
}
