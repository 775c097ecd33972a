/*
 * Checks what a GameServer keeps, counts and resets for one account as time passes. The
 * constructor creates the account and remembers only its id. Tests then go through Begin, which
 * sets the clock, opens the account, begins its day and only then runs the given action. For
 * storage, a test closes the server and opens another one on the same folder and clock.
 */
namespace Eightfold.Server.Tests;

/// <summary>Storage, statistics and periodic resets of accounts.</summary>
public sealed class StandingTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();
    private readonly SetClock _clock = new("2026-07-01");
    /// <summary>
    /// Not read-only, because the storage test replaces it. Dispose ends whichever server is
    /// current.
    /// </summary>
    private GameServer _server;
    private long _id;

    public StandingTests()
    {
        _server = Open();
        _server.Accounts.Change(() => _id = _server.CreateAccount().Id);
    }

    public void Dispose()
    {
        // The server works in the folder, so it has to end before the folder goes.
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void ANewSeasonAndANewWeekBeginInTime()
    {
        // Runs the action on the first day at once and returns a function that reads the account
        // on a later day. Each reading also begins that day and thereby changes the account, so
        // the dates must ascend.
        var readOn = PlayFirstDay(account =>
        {
            account.Get<PlayerTower>().CompletedFloors[1] = 7;
            account.Get<PlayerSurvival2>().SaveWave(5);
            var shop = account.Get<PlayerShop>();
            (shop.BundleDailyBought[200], shop.BundleWeeklyBought[300], shop.TotalCurrencyBought[1]) = (1, 1, 1);
            // The first day already uses up one of the 30 days. On July 4th four are used and 26
            // remain, on July 6th 24.
            shop.AddSubscriptionDay(1, 30);
        });
        // The first day is a Wednesday. Then follow a Saturday, a Monday and a day of the next month.
        Assert.Equal((7, 5, 0, 1, 1, 26), readOn("2026-07-04"));
        // Monday clears the saved wave and the weekly purchases, while the tower floor stays until
        // the next reading in August.
        Assert.Equal((7, 0, 0, 0, 1, 24), readOn("2026-07-06"));
        // Only the total of purchases survives everything. The subscription ends at 0 and does not
        // become negative, although more than 30 days have passed.
        Assert.Equal((0, 0, 0, 0, 1, 0), readOn("2026-08-10"));

        Func<string, (int, int, int, int, int, int)> PlayFirstDay(Action<Account> act)
        {
            Begin("2026-07-01", act);
            return date =>
            {
                // In this order: tower floor, saved wave, daily, weekly and total purchases, and
                // remaining subscription days. Begin returns nothing, so the action hands the
                // values over through this variable.
                var state = (0, 0, 0, 0, 0, 0);
                Begin(date, account =>
                {
                    var shop = account.Get<PlayerShop>();
                    state = (account.Get<PlayerTower>().GetCompletedFloor(1), account.Get<PlayerSurvival2>().SavedWave,
                        shop.BundleDailyBought.GetCount(200), shop.BundleWeeklyBought.GetCount(300), shop.TotalCurrencyBought.GetCount(1),
                            shop.SubscriptionDurations.GetCount(1));
                });
                return state;
            };
        }
    }

    /// <summary>If the clock was a year ahead, a new day begins at once. Otherwise the player would wait for a year.</summary>
    [Theory]
    [InlineData("2026-07-02", "2026-07-01", false)]
    [InlineData("2027-07-01", "2026-07-02", true)]
    public void AClockThatIsPutRightRepeatsNoDay(string wrongDate, string correctDate, bool isNewDay)
    {
        // A new day turns this flag on again. Clearing it here makes it show whether the second
        // Begin counted as a new day.
        Begin(wrongDate, account => account.Get<PlayerDailyLogin>().HasUnclaimedReward = false);
        Begin(correctDate, account => Assert.Equal(isNewDay, account.Get<PlayerDailyLogin>().HasUnclaimedReward));
    }

    [Fact]
    public void StatisticsCountWhatQuestsCount()
    {
        Begin("2026-07-01", account =>
        {
            _server.CountAction(account, QuestType.ENEMY_KILLER, 3, target: 7);
            // The second call uses the same enemy, so the counts must add up to 5 and not replace
            // each other.
            _server.CountAction(account, QuestType.ENEMY_KILLER, 2, target: 7);
            _server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.Gem, 50));
            Assert.True(_server.Treasury.TryPay(account, new Money(MoneyType.Gem, 20)));
            var statistics = account.Get<PlayerStatistics>();
            // Earned and spent gems are kept apart: paying 20 leaves the 50 earned as they are.
            Assert.Equal((5, 50, 20), (statistics.KillsByEnemy[7], statistics.MoneyEarned[MoneyType.Gem], statistics.MoneySpent[MoneyType.Gem]));
        });
    }

    [Fact]
    public void AFullAccountIsFoundAgainAsItWas()
    {
        Begin("2026-07-01", account => new SampleProgress(_server, account).Fill());
        // Read before the server closes, and through the same date as later, so that beginning the
        // day causes no difference between the two lists.
        var previousRecords = Written();
        _server.Dispose();
        _server = Open();
        Assert.Equal(previousRecords, Written());
        // A record that equals a new, empty one would pass the comparison above even if it were
        // never stored. Each type listed in Records therefore needs a constructor without
        // parameters and some content from SampleProgress.
        Assert.All(Records(), record => Assert.NotEqual(Json.Write(Activator.CreateInstance(record.GetType())!), Json.Write(record)));
    }

    private List<string> Written() => Records().ConvertAll(record => Json.Write(record));

    /// <summary>
    /// The list is kept by hand. A record that is missing here is not covered by the storage test.
    /// </summary>
    private List<object> Records()
    {
        List<object> records = [];
        Begin("2026-07-01", account => records =
        [
            account.Get<PlayerBasicInfo>(), account.Get<PlayerHeroes>(), account.Get<PlayerInventory>(), account.Get<PlayerCampaign>(),
            account.Get<PlayerQuest>(), account.Get<PlayerAchievement>(), account.Get<PlayerMailbox>(), account.Get<PlayerFriendBox>(),
            account.Get<PlayerShop>(), account.Get<PlayerSpecialOffer>(), account.Get<PlayerStarterWeapon>(), account.Get<PlayerStatistics>(),
            account.Get<PlayerArena>(), account.Get<PlayerTower>(), account.Get<PlayerSurvival>(), account.Get<PlayerSurvival2>(),
            account.Get<PlayerDailyDungeon>(), account.Get<PlayerPets>(),
        ]);
        return records;
    }

    /// <summary>Begins the given day for the account, then changes the account.</summary>
    private void Begin(string date, Action<Account> change)
    {
        // The clock must be set first, as BeginDay decides by the current time what to reset.
        _clock.Set(date);
        _server.Accounts.Change(() =>
        {
            var account = _server.Accounts.Open(_id)!;
            _server.BeginDay(account);
            change(account);
        });
    }

    private GameServer Open() => new(_folder.Options(_clock));
}
