using System.Numerics;

namespace Eightfold;

/// <summary>Item from a hidden box. It rises into the air, then flies to the hero and is claimed.</summary>
public sealed class VfxAbsorbedHero : SceneComponent
{
    private const float ContactDistance = 0.32f;

    private Vector3 _riseTarget;
    private bool _isFollowing;

    /// <summary>Speed while rising, in world units per second.</summary>
    public float FirstMoveSpeed { get; set; } = 2.4f;

    /// <summary>Speed while flying to the hero, in world units per second.</summary>
    public float FollowHeroSpeed { get; set; } = 15;

    /// <summary>End of the first movement, relative to the start.</summary>
    public Vector3 FirstMovePosition { get; set; } = new(0, 1.8f, 0);

    [FromTemplate] private Template VfxImpactHero { get; set; } = null!;

    /// <summary>Frame time in seconds. After a victory, real time is used, so that the item still arrives although game time stands still.</summary>
    private static float DeltaTime => ManagerModeBase.Instance is { IsSuckedItem: true } ? (float)Clock.FrameLength : World.Time.Delta;

    protected override void OnActivated() => (_riseTarget, _isFollowing) = (Transform.Position + FirstMovePosition, false);

    protected override void OnEveryFrame()
    {
        if (!_isFollowing) _isFollowing = MoveTowards(_riseTarget, FirstMoveSpeed);
        else if (ManagerModeBase.Instance?.UserInGame.CurrentController.OrNull() is { } hero
            && MoveTowards(hero.LinksHelper.TransformPosAnim.Position, FollowHeroSpeed)) ContactHero(hero);
    }

    private bool MoveTowards(Vector3 target, float speed)
    {
        var offset = target with { Z = 0 } - Transform.Position;
        var (distance, step) = (offset.Length(), speed * DeltaTime);
        Transform.Position += distance <= step ? offset : offset * (step / distance);
        return distance - step < ContactDistance;
    }

    private void ContactHero(PlayerController hero)
    {
        SmartPool.Instance.Spawn(VfxImpactHero, hero.Transform.Position, Quaternion.Identity, hero.Transform);
        if (ManagerModeBase.Instance is ManagerPVEMode
            && ManagerPVEMode.IsHiddenRewardAvailable) CampaignHandler.ClaimHiddenArtifact(ManagerPVEMode.FullStageId);
        SmartPool.Instance.Despawn(Object);
    }
}
