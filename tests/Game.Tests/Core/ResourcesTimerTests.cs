/*
 * Checks that stamina grows with server time, stops at its maximum and loses no part of an
 * interval. The test sets the last regeneration time in the past, lets the manager run for some
 * frames, then repeats this after a jump in time.
 */
namespace Eightfold.Tests;

public class ResourcesTimerTests
{
    [Fact]
    public void StaminaRegeneratesAndKeepsPartialIntervals()
    {
        using var world = new GameWorld();
        var rules = PlayerBasicInfo.Config;
        GameManager.SetServerTime(1_000_000);
        // Three intervals and 5 seconds have passed, but only 2 points are missing, so the third
        // point must be dropped.
        var regenerationStart = 1_000_000 - rules.StaminaRegenSeconds * 3 - 5;
        var info = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo
        {
            Money = new() { [MoneyType.Stamina] = rules.GetMaxStamina(1) - 2 },
            LastRegenTimes = new() { [MoneyType.Stamina] = regenerationStart },
        };
        new SceneObject("clock").Add<ResourcesTimerManager>();
        new SceneObject("second clock").Add<ResourcesTimerManager>();
        world.Step(70);

        Assert.Equal(rules.GetMaxStamina(1), info.GetMoney(MoneyType.Stamina));
        // The time advances by whole intervals, so the remaining 5 seconds count towards the next
        // point.
        Assert.Equal(regenerationStart + rules.StaminaRegenSeconds * 3, info.GetLastRegenTime(MoneyType.Stamina));
        // Both names contain "clock", so this shows that only one of the two managers is left.
        Assert.Single(World.Scenes.Persistent.Roots, root => root.Name.Contains("clock"));

        // While the device sleeps, time passes without any frames.
        Assert.True(info.TryPay(new Money(MoneyType.Stamina, 2), DataAccountPlayer.Rules));
        World.Advance(rules.StaminaRegenSeconds * 2);
        world.Step(70);
        Assert.Equal(rules.GetMaxStamina(1), info.GetMoney(MoneyType.Stamina));
    }
}
