/*
 * Drives one stored account through chosen dates and checks what resets, what is counted and what
 * survives a restart. LogIn is the path into the account: it sets the shared clock, begins the day
 * and runs the test's change inside RunAndSave. Servers started by StartServer share the folder
 * and the clock, so a second server finds the data of the first.
 */
namespace Eightfold.Server.Tests;

/// <summary>Storage, statistics and periodic resets of accounts.</summary>
public sealed class AccountRecordTests : IDisposable
{
    private readonly TestWorld _world = new();
    /// <summary>
    /// Outlives each server, which makes restarts within a test possible.
    /// </summary>
    private readonly TemporaryFolder _folder = new();
    private readonly ManualClock _clock = new("2026-07-01");
    private GameServer _server;
    private long _accountId;

    public AccountRecordTests()
    {
        _server = StartServer();
        _server.Accounts.RunAndSave(() => _accountId = _server.CreateAccount().Id);
    }

    public void Dispose()
    {
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void DaysWeeksAndSeasonsResetRecords()
    {
        // Returns a function that logs in on a date and reads the six values. Its calls change the
        // account, so the dates must ascend.
        var readOn = PlayFirstDay(account =>
        {
            account.Get<PlayerTower>().CompletedFloors[1] = 7;
            account.Get<PlayerSurvival2>().SaveWave(5);
            var shop = account.Get<PlayerShop>();
            (shop.BundlePurchasesToday[200], shop.WeeklyBundlePurchases[300], shop.TotalCurrencyPackPurchases[1]) = (1, 1, 1);
            shop.AddSubscriptionDays(1, 30);
        });
        // The first day is a Wednesday. Then follow a Saturday, a Monday and a day of the next month.
        Assert.Equal((7, 5, 0, 1, 1, 26), readOn("2026-07-04"));
        // Monday clears the saved wave and the weekly purchases. The floor and the total purchases
        // stay, and two more subscription days have passed since Saturday.
        Assert.Equal((7, 0, 0, 0, 1, 24), readOn("2026-07-06"));
        // By August the tower floor is reset as well and the 30 subscription days have run out.
        // Only the total of purchases remains.
        Assert.Equal((0, 0, 0, 0, 1, 0), readOn("2026-08-10"));

        Func<string, (int, int, int, int, int, int)> PlayFirstDay(Action<Account> act)
        {
            LogIn("2026-07-01", act);
            return date =>
            {
                // LogIn takes an action without a result, so the values leave it through this
                // variable.
                var state = (0, 0, 0, 0, 0, 0);
                LogIn(date, account =>
                {
                    var shop = account.Get<PlayerShop>();
                    state = (account.Get<PlayerTower>().GetCompletedFloor(1), account.Get<PlayerSurvival2>().SavedWave,
                        shop.BundlePurchasesToday.GetValueOrDefault(200), shop.WeeklyBundlePurchases.GetValueOrDefault(300),
                        shop.TotalCurrencyPackPurchases.GetValueOrDefault(1), shop.RemainingSubscriptionDays.GetValueOrDefault(1));
                });
                return state;
            };
        }
    }

    /// <summary>If the clock was a year ahead, a new day begins at once. Otherwise the player would wait for a year.</summary>
    [Theory]
    [InlineData("2026-07-02", "2026-07-01", false)]
    [InlineData("2027-07-01", "2026-07-02", true)]
    public void CorrectedClockRepeatsNoDay(string wrongDate, string correctDate, bool isNewDay)
    {
        // Clears the flag, so that it can only be true after the second login if that login began
        // a new day.
        LogIn(wrongDate, account => account.Get<PlayerDailyLogin>().HasUnclaimedReward = false);
        LogIn(correctDate, account => Assert.Equal(isNewDay, account.Get<PlayerDailyLogin>().HasUnclaimedReward));
    }

    [Fact]
    public void StatisticsCountQuestActions()
    {
        LogIn("2026-07-01", account =>
        {
            // The kills of one enemy add up: 3 + 2 = 5. Paying 20 gems counts as spent and doesn't
            // lower the 50 earned.
            _server.CountAction(account, QuestType.ENEMY_KILLER, 3, target: 7);
            _server.CountAction(account, QuestType.ENEMY_KILLER, 2, target: 7);
            _server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gem, 50));
            Assert.True(_server.Treasury.TryPay(account, new Money(MoneyType.Gem, 20)));
            var statistics = account.Get<PlayerStatistics>();
            Assert.Equal((5, 50, 20), (statistics.KillsByEnemy[7], statistics.MoneyEarned[MoneyType.Gem], statistics.MoneySpent[MoneyType.Gem]));
        });
    }

    [Fact]
    public void AccountIsUnchangedAfterServerRestart()
    {
        LogIn("2026-07-01", account => new SampleProgress(_server, account).Fill());
        // Reading the records logs in again on the same date, so beginning a day twice must not
        // change them.
        var previousRecords = SerializeRecords();
        _server.Dispose();
        _server = StartServer();
        Assert.Equal(previousRecords, SerializeRecords());
        // A record still equal to a new one would pass the comparison even if it were never
        // stored. Each record type listed below therefore needs sample progress and a
        // parameterless constructor.
        Assert.All(GetRecords(), record => Assert.NotEqual(Json.Write(Activator.CreateInstance(record.GetType())!), Json.Write(record)));
    }

    private List<string> SerializeRecords() => GetRecords().ConvertAll(record => Json.Write(record));

    /// <summary>
    /// Add new record types here, or the restart test won't cover them.
    /// </summary>
    private List<object> GetRecords()
    {
        List<object> records = [];
        LogIn("2026-07-01", account => records =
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
    private void LogIn(string date, Action<Account> change)
    {
        // The clock comes first, because BeginDay works with the server's current time.
        _clock.Set(date);
        _server.Accounts.RunAndSave(() =>
        {
            var account = _server.Accounts.Open(_accountId)!;
            _server.BeginDay(account);
            change(account);
        });
    }

    private GameServer StartServer() => new(_folder.Options(_clock));
}
