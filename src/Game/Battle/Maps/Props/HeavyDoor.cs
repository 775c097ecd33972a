using System.Numerics;

namespace Eightfold;

/// <summary>Heavy door. Once opened, it moves along its own up axis until it touches its end stop.</summary>
public sealed class HeavyDoor : SceneComponent
{
    private const float ShakeInterval = 0.3f;

    private bool _isTriggered;
    private bool _isMoving;

    public float OpeningDelay { get; set; }

    /// <summary>In world units per second; below 0 the door moves down.</summary>
    public float Speed { get; set; } = -4;

    /// <summary>Number of times that dust falls while the door moves.</summary>
    public int DustCount { get; set; } = 3;

    [FromTemplate] private SoundSource OpenDoorAudio { get; set; } = null!;

    /// <summary>Dust that falls from above while the door moves.</summary>
    [FromTemplate] private ParticleEmitter PosEffectUp { get; set; } = null!;

    /// <summary>Dust that rises where the door lands.</summary>
    [FromTemplate] private ParticleEmitter PosEffectDown { get; set; } = null!;

    /// <summary>Opens the door. Further calls have no effect.</summary>
    public void Open()
    {
        if (_isTriggered) return;
        _isTriggered = true;
        this.InvokeAfter(OpeningDelay, () =>
        {
            _isMoving = true;
            OpenDoorAudio.Play();
            Start(ShakeWhileMoving());
        });
    }

    protected override void OnFixedStep()
    {
        if (_isMoving) Transform.Position += Vector3.Transform(new Vector3(0, Speed * World.Time.Delta, 0), Transform.Rotation);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!_isMoving || !other.HasTag(Tags.BoundDoor)) return;
        _isMoving = false;
        if (Speed > 0) return;
        BattleFx.Instance.Shake(ShakeStrength.Strong);
        PosEffectDown.Play();
    }

    private IEnumerator<Wait> ShakeWhileMoving()
    {
        for (var shock = 0; _isMoving; shock++)
        {
            BattleFx.Instance.Shake(ShakeStrength.Normal);
            if (shock < DustCount) PosEffectUp.Play();
            yield return Wait.Seconds(ShakeInterval);
        }
    }
}
