using System.Numerics;

namespace Eightfold;

/// <summary>Plays an effect, either attached to an object until it is disabled or once at a position.</summary>
public sealed class AttachableEffect
{
    private const string ClipName = "Effect";

    private SceneObject? _attachedEffect;

    /// <summary>Template of the effect; null for none.</summary>
    public Template? EffectTemplate { get; set; }

    /// <summary>Shows the effect as a child of an object until <see cref="Disable"/> is called.</summary>
    public void Play(Transform parent, Vector3 localPosition)
    {
        if (EffectTemplate is null) return;
        if (_attachedEffect == null) _attachedEffect = EffectTemplate.Create(parent);
        _attachedEffect.Transform.LocalPosition = localPosition;
        _attachedEffect.ActiveSelf = true;
    }

    /// <summary>Plays the effect once at a position in the world.</summary>
    public void Play(Vector3 position)
    {
        if (EffectTemplate is not null && SmartPool.Instance.Spawn(EffectTemplate, position, Quaternion.Identity).Get<ClipPlayer>().OrNull() is { } clips)
            clips.Play(ClipName);
        else Log.Error("Something is missing here");
    }

    public void Disable()
    {
        _attachedEffect.OrNull()?.ActiveSelf = false;
    }
}
