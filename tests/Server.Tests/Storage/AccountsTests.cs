using System.Runtime.CompilerServices;

namespace Eightfold.Server.Tests;

public class AccountsTests
{
    [Fact]
    public void WhoHasntBeenSeenForLongTakesNoRoomAndIsKnownAgain()
    {
        using var folder = new TemporaryFolder();
        using var store = new AccountStore(Path.Combine(folder.Path, "accounts.db"));
        var accounts = new Accounts(store);
        var first = Meet(accounts);
        for (var others = 0; others < 2; others++) Meet(accounts);
        GC.Collect();
        Assert.False(first.IsAlive);
        accounts.Change(() => Assert.Equal(7, accounts.Open(1)!.Get<PlayerStatistics>().LoginCount));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Meet(Accounts accounts)
    {
        var first = new WeakReference(null);
        accounts.Change(() =>
        {
            for (var player = 0; player < 600; player++)
            {
                var statistics = accounts.Create().Get<PlayerStatistics>();
                statistics.LoginCount = 7;
                first.Target ??= statistics;
            }
        });
        return first;
    }
}
