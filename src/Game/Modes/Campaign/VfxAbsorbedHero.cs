using System.Numerics;

namespace Eightfold;

/// <summary>What was in a hidden box: it rises, finds the hero and is his.</summary>
public sealed class VfxAbsorbedHero : SceneComponent
{
    private const float Touch = 0.32f;

    private Vector3 _top;
    private bool _isFollowing;

    /// <summary>World units a second.</summary>
    public float FirstMoveSpeed { get; set; } = 2.4f;

    /// <inheritdoc cref="FirstMoveSpeed"/>
    public float FollowHeroSpeed { get; set; } = 15;

    /// <summary>Where it rises to at first, from where it begins.</summary>
    public Vector3 FirstMovePosition { get; set; } = new(0, 1.8f, 0);

    [FromTemplate] private Template VfxImpactHero { get; set; } = null!;

    /// <summary>A victory stops the time, and it still comes.</summary>
    private static float Delta => ManagerModeBase.Instance is { IsSuckedItem: true } ? (float)Clock.FrameLength : World.Time.Delta;

    protected override void OnActivated() => (_top, _isFollowing) = (Transform.Position + FirstMovePosition, false);

    protected override void OnEveryFrame()
    {
        if (!_isFollowing) _isFollowing = Approach(_top, FirstMoveSpeed);
        else if (ManagerModeBase.Instance?.UserInGame.CurrentController.OrNull() is { } hero
            && Approach(hero.LinksHelper.TransformPosAnim.Position, FollowHeroSpeed)) ContactHero(hero);
    }

    private bool Approach(Vector3 goal, float speed)
    {
        var way = goal with { Z = 0 } - Transform.Position;
        var (left, step) = (way.Length(), speed * Delta);
        Transform.Position += left <= step ? way : way * (step / left);
        return left - step < Touch;
    }

    private void ContactHero(PlayerController hero)
    {
        SmartPool.Instance.Spawn(VfxImpactHero, hero.Transform.Position, Quaternion.Identity, hero.Transform);
        if (ManagerModeBase.Instance is ManagerPVEMode && ManagerPVEMode.IsRewardHidden) CampaignHandler.ClaimHiddenArtifact(ManagerPVEMode.FullStageId);
        SmartPool.Instance.Despawn(Object);
    }
}
