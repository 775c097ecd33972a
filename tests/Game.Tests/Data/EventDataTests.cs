/*
 * Checks the reward tables of events and other reward tracks. One test replaces a table through
 * World.Assets.TextOverride to show how rows are grouped into data sets and steps, the other reads
 * the game's own tables and checks their contents. Both load through AssetPaths, which needs the
 * GameWorld that the class holds for the length of a test.
 */
namespace Eightfold.Tests;

public sealed class EventDataTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The server selects an event's data set by data id. The rows up to the next data id belong to it.</summary>
    [Fact]
    public void EachDataSetHasItsOwnRewards()
    {
        // A blank data_id continues the data set above, and a blank id continues the step above.
        // So set 3 has two steps, and its step 1 has the rewards 500 and 5. For other files, null
        // leaves the text as it is.
        World.Assets.TextOverride = file => file != "conf/event/event_spend_gem.csv" ? null : """
            data_id,event_money_type,event_money_value,id,gem_spent,res_type,res_id,res_value
            3,Gem,20,1,100,Money,0,500
            ,,,,,Money,1,5
            ,,,2,250,Money,0,900
            8,,,1,70,Money,3,10
            """;
        var data = AssetPaths.EventSpendGemData.Get()!;
        var first = data.GetEventCollection(3)!;
        Assert.Equal((new Money(MoneyType.Gem, 20), 2), (first.Cost, first.Content.Steps.Count));
        // The index is the id of the step, not its position in the list.
        Assert.Equal((1, 100, 2), (first.Content[1]!.Id, first.Content[1]!.RequiredAmount, first.Content[1]!.Rewards.Count));
        Assert.Equal(70, data.GetEventCollection(8)!.Content[1]!.RequiredAmount);
        Assert.Null(data.GetEventCollection(1));
    }

    /// <summary>Each kind of table has a column of its own for the requirement of a step.</summary>
    [Fact]
    public void RequirementsOfRewardTracksIncrease()
    {
        RewardTrack[] tracks =
        [
            AssetPaths.VipPointRewards.Get()!, AssetPaths.GrowthFundRewards.Get()!, AssetPaths.DailyRewards.Get()!, AssetPaths.HomeAdRewards.Get()!,
            AssetPaths.StarterWeaponCheckinData.Get()!,
            .. new[]
            {
                AssetPaths.VipPointEventRewards, AssetPaths.PurchaseDayRewards, AssetPaths.LoginDayRewards, AssetPaths.ThreeDayChallengeRewards,
                AssetPaths.EventCheckInData
            }
                .Select(path => path.Get()!.GetEventCollection(1)!.Content),
        ];
        foreach (var track in tracks)
        {
            // Comparing with the distinct, sorted amounts demands a strict increase: both 10, 10,
            // 20 and 20, 10 would fail.
            Assert.Equal(track.Steps.Select(step => step.RequiredAmount).Distinct().Order(), track.Steps.Select(step => step.RequiredAmount));
            Assert.All(track.Steps, step => Assert.NotEmpty(step.Rewards));
        }
        Assert.Empty(_world.LoggedProblems);
    }
}
