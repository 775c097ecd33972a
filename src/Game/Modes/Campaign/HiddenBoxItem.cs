using System.Numerics;

namespace Eightfold;

/// <summary>Item from a hidden box. It rises into the air, then flies to the hero and is claimed.</summary>
public sealed class HiddenBoxItem : SceneComponent
{
    private const float ContactDistance = 0.32f;

    private Vector3 _riseTarget;
    private bool _isFollowing;

    /// <summary>Speed while rising, in world units per second.</summary>
    public float RiseSpeed { get; set; } = 2.4f;

    /// <summary>Speed while flying to the hero, in world units per second.</summary>
    public float FollowSpeed { get; set; } = 15;

    /// <summary>Position at which the item stops rising, relative to its start position.</summary>
    public Vector3 RiseOffset { get; set; } = new(0, 1.8f, 0);

    [FromTemplate] private Template ImpactEffect { get; set; } = null!;

    /// <summary>Frame time in seconds. After a victory, real time is used, so that the item still arrives although game time stands still.</summary>
    private static float DeltaTime => ManagerModeBase.Instance is { IsAttractingLoot: true } ? (float)Clock.FrameLength : World.Time.Delta;

    protected override void OnActivated() => (_riseTarget, _isFollowing) = (Transform.Position + RiseOffset, false);

    protected override void OnEveryFrame()
    {
        if (!_isFollowing) _isFollowing = MoveTowards(_riseTarget, RiseSpeed);
        else if (ManagerModeBase.Instance?.PlayerTeam.CurrentHero.OrNull() is { } hero && MoveTowards(hero.Links.CenterPoint.Position, FollowSpeed))
            OnHeroReached(hero);
    }

    private bool MoveTowards(Vector3 target, float speed)
    {
        var offset = target with { Z = 0 } - Transform.Position;
        var (distance, step) = (offset.Length(), speed * DeltaTime);
        Transform.Position += distance <= step ? offset : offset * (step / distance);
        return distance - step < ContactDistance;
    }

    private void OnHeroReached(PlayerController hero)
    {
        SmartPool.Instance.Spawn(ImpactEffect, hero.Transform.Position, Quaternion.Identity, hero.Transform);
        if (ManagerModeBase.Instance is ManagerPVEMode && ManagerPVEMode.IsHiddenRewardAvailable)
            CampaignHandler.ClaimHiddenArtifact(ManagerPVEMode.FullStageId);
        SmartPool.Instance.Despawn(Object);
    }
}
