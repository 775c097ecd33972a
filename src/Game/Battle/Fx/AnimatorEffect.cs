using System.Numerics;

namespace Eightfold;

/// <summary>An effect with clips that its owner shows again and again.</summary>
public sealed class AnimatorEffect
{
    private const string Clip = "Effect";

    private SceneObject? _animInstance;

    /// <summary>Without one, nothing is seen.</summary>
    public Template? AnimPre { get; set; }

    /// <summary>At somebody, as long as he has it.</summary>
    public void Play(Transform parent, Vector3 localPosition)
    {
        if (AnimPre is null) return;
        if (_animInstance == null) _animInstance = AnimPre.Create(parent);
        _animInstance.Transform.LocalPosition = localPosition;
        _animInstance.ActiveSelf = true;
    }

    /// <summary>Once, in the open.</summary>
    public void Play(Vector3 position)
    {
        if (AnimPre is not null && SmartPool.Instance.Spawn(AnimPre, position, Quaternion.Identity).Get<ClipPlayer>().OrNull() is { } clips) clips.Play(Clip);
        else Log.Error("Something is missing here");
    }

    public void Disable()
    {
        _animInstance.OrNull()?.ActiveSelf = false;
    }
}
