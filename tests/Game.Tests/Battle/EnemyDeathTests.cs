/*
 * Kills an enemy in mid-air right after a heavy knockback and compares, at the moment it lands,
 * the time of its death animation with that animation's on_land event.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class EnemyDeathTests : HeroTestBase
{
    /// <summary>A thrown enemy doesn't lie before it has landed, even if it could fly.</summary>
    [Theory]
    [InlineData("walker")]
    [InlineData("flyer")]
    [InlineData("witch")]
    [InlineData("banshee")]
    public void DeathAnimationLandsWithEnemy(string kind)
    {
        var enemy = HeroBattle.SpawnEnemy(_hero, kind, _hero.Transform.Position + new Vector3(3, 0, 0));
        enemy.SetPosition(enemy.Transform.Position + new Vector3(0, enemy.HoverHeight, 0));
        enemy.HitReaction.KnockBack(HitWeight.Heavy, pushesLeft: false);
        enemy.OnDead(default);
        _world.StepUntil(() => enemy.State.IsGrounded);
        var death = enemy.SkeletonAnimation.CurrentEntry(UnitAnimator.DieTrack)!;
        var landing = enemy.SkeletonAnimation.Data!.Events(death.Name).Single(animationEvent => animationEvent.Name == "on_land");
        // The lower bound rules out an animation that has only just begun; the upper one lets it
        // run past the landing event by 0.04 at most.
        Assert.InRange(death.Time, 0.1f, landing.Time + 0.04f);
    }
}
