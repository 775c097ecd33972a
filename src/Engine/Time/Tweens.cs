namespace Eightfold.Engine;

/// <summary>Runs all tweens. <see cref="TweenExtensions"/> starts them.</summary>
public sealed class Tweens
{
    private readonly List<Tween> _playing = [];

    /// <summary>Whether no tween is playing, apart from endless ones.</summary>
    public bool IsIdle
    {
        get
        {
            foreach (var tween in _playing)
                if (tween.IsPlaying && float.IsFinite(tween.Duration)) return false;
            return true;
        }
    }

    internal void Add(Tween tween) => _playing.Add(tween);

    /// <summary>Stops an object's tweens at their current values: all of them, or only those with a name.</summary>
    internal void Kill(SceneObject owner, string? name)
    {
        for (var i = 0; i < _playing.Count; i++)
            if (ReferenceEquals(_playing[i].Owner, owner) && (name is null || _playing[i].Name == name))
                _playing[i].Kill();
    }

    /// <summary>Called when an object is deactivated. Completes its tweens, or stops them if the object is being destroyed.</summary>
    internal void OnOwnerDeactivated(SceneObject owner)
    {
        if (owner.IsBeingDestroyed)
        {
            Kill(owner, null);
            return;
        }
        // Callbacks may start new tweens. These complete in the next frame.
        for (int i = 0, end = _playing.Count; i < end; i++)
            if (ReferenceEquals(_playing[i].Owner, owner))
                _playing[i].Complete();
    }

    internal void Advance()
    {
        var end = _playing.Count;
        var kept = 0;
        for (var i = 0; i < end; i++)
        {
            var tween = _playing[i];
            if (tween.Advance()) _playing[kept++] = tween;
        }
        _playing.RemoveRange(kept, end - kept);
    }
}
