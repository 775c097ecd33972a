namespace Eightfold;

/// <summary>Shows effects at moments of a unit's animations, beside what its blows bring along.</summary>
public sealed class PlayEffectByFrame : SceneComponent
{
    private readonly List<(TrackEntry Entry, FrameEffect Effect)> _queue = [];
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
            if (effect.Anim == entry.Name && (!effect.OnlyElites || _unit.OrNull() is EnemyController { IsSpecial: true }))
                _queue.Add((entry, effect));
    }

    private void Show(FrameEffect effect)
    {
        var place = Skeleton.Part(effect.Part) is { } part ? part.Tip : _unit.Position2D;
        var shown = BattleFx.Instance.Play(effect.Effect, place, _unit.State.FlipChar, _unit.Color);
        shown.Transform.LocalScale *= _unit.Transform.LocalScale.X;
        if (effect.IsChild) shown.Transform.SetParent(_unit.Transform);
        _unit.OnPlayEffectByFrameSpawn(effect, shown);
    }
}

/// <summary>One effect and its moment.</summary>
public sealed class FrameEffect
{
    public string Anim { get; set; } = "";

    /// <summary>As its motion counts them, 60 a second.</summary>
    public int Frame { get; set; }

    public string Effect { get; set; } = "";

    /// <summary>At the tip of this part of the figure; without, at the unit's feet.</summary>
    public string Part { get; set; } = "";

    /// <summary>Goes where the unit goes.</summary>
    public bool IsChild { get; set; }

    public bool OnlyElites { get; set; }
}
