namespace Eightfold;

/// <summary>Shows effects at moments of a unit's animations, beside what its blows bring along. A costume may have its own.</summary>
public sealed class PlayEffectByFrame : SceneComponent
{
    private readonly List<(TrackEntry Entry, FrameEffect Effect)> _queue = new(4);

    /// <summary>At the parts of the figure, for what stays there.</summary>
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

/// <summary>One effect and its moment.</summary>
public sealed class FrameEffect
{
    public string Anim { get; set; } = "";

    /// <summary>As its motion counts them, 60 a second.</summary>
    public int Frame { get; set; }

    /// <summary>That of a hero needs no folder: the one of his costume goes before his own.</summary>
    public string Effect { get; set; } = "";

    /// <summary>At the tip of this part of the figure; without, at the unit's feet.</summary>
    public string Part { get; set; } = "";

    /// <summary>Goes where the unit goes, or that part of it.</summary>
    public bool IsChild { get; set; }

    /// <summary>And turns with the part.</summary>
    public bool Turns { get; set; }

    public Apply ApplyFor { get; set; }
}

/// <summary>Elites share the figure of their kind, but not all that is seen of it.</summary>
public enum Apply
{
    Both,
    Normal,
    MiniBoss,
}
