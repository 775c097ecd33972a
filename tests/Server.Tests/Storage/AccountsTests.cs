/*
 * Checks that statistics of an early account can be garbage collected once 1,800 accounts have
 * been created in three batches, and that opening account 1 afterwards still gives the saved login
 * count.
 */
using System.Runtime.CompilerServices;

namespace Eightfold.Server.Tests;

public class AccountsTests
{
    [Fact]
    public void InactiveAccountsLeaveTheCacheAndAreLoadedAgain()
    {
        using var folder = new TemporaryFolder();
        using var store = new AccountStore(Path.Combine(folder.Path, "accounts.db"));
        var accounts = new Accounts(store);
        var firstStatistics = CreateAccounts(accounts);
        for (var i = 0; i < 2; i++) CreateAccounts(accounts);
        GC.Collect();
        Assert.False(firstStatistics.IsAlive);
        accounts.RunAndSave(() => Assert.Equal(7, accounts.Open(1)!.Get<PlayerStatistics>().LoginCount));
    }

    /// <summary>
    /// Kept out of line so that no local of this method lives on in the test's frame, where it
    /// could keep the statistics alive through GC.Collect.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference CreateAccounts(Accounts accounts)
    {
        var firstStatistics = new WeakReference(null);
        accounts.RunAndSave(() =>
        {
            for (var i = 0; i < 600; i++)
            {
                var statistics = accounts.Create().Get<PlayerStatistics>();
                statistics.LoginCount = 7;
                // Only the first account's statistics are tracked, since later passes find the
                // target set.
                firstStatistics.Target ??= statistics;
            }
        });
        return firstStatistics;
    }
}
