/*
 * Makes 100,000 draws per chest or gear case and checks the outcomes against the chances the
 * server shows. Both tests hand Compare a list of named chances and a function that performs one
 * draw and names what came out. Those names link the two sides, so both must spell an outcome
 * identically. Compare then checks in both directions: shown outcomes need a fitting frequency,
 * and drawn ones must have been shown.
 */
namespace Eightfold.Server.Tests;

/// <summary>Displayed chances match the actual draws.</summary>
public sealed class ChanceTests : PlayerOnServer
{
    private const int Draws = 100_000;

    [Fact]
    public void ChestsGiveWhatTheyShow()
    {
        Change(player =>
        {
            foreach (var chest in Server.GetTable(Loaders.ChestItems).All)
            {
                var pack = Server.Rewards.GetDropTable(player, chest.LootTable);
                Compare($"chest {chest.Id}",
                    Enumerable.Range(0,
                        pack.ItemRarities.Count).SelectMany(rarity => pack.GetChances(rarity)).Select(entry => (Words(entry.Thing), entry.Chance)),
                    () => [Words(Server.Rewards.Draw(player, chest.LootTable))]);
            }
        });

        static string Words(Resource thing) => $"{thing.Type} {thing.Id} × {thing.Value}";
    }

    /// <summary>Compares the number of bonuses and sockets, and the first bonus.</summary>
    [Theory]
    [InlineData(2001, RarityType.Common)]
    [InlineData(2003, RarityType.Epic)]
    [InlineData(2006, RarityType.Ultimate)]
    public void GearHasWhatWasPromised(int id, RarityType rarity)
    {
        var random = new Random(8);
        // A piece with two bonuses yields "bonus 0" and "bonus 1", so entry i has to be the chance
        // of more than i bonuses.
        Compare($"gear {id}", Promised("bonus", Loaders.OptionCountRates).Concat(Promised("socket", Loaders.SocketCountRates)).Concat(First()), () =>
        {
            var piece = Server.Rewards.Create(id, 1, random);
            return [
                .. piece.ListOpt.Take(1).Select(first => $"first {first.Id}"), .. piece.ListOpt.Select((_, i) => $"bonus {i}"),
                .. piece.ListSocket.Select((_, i) => $"socket {i}")
            ];
        });

        // An option comes first only if there is a bonus at all, hence the product with the chance
        // of at least one.
        IEnumerable<(string, float)> First() => Server.GetTable(Loaders.OptionRates).GetChances(EquipmentType.Helm, rarity)
            .Select(option => ($"first {option.Id}", option.Chance * Server.GetTable(Loaders.OptionCountRates).GetChances(rarity).FirstOrDefault()));

        IEnumerable<(string, float)> Promised(string name, Loader<NumberRates> numbers) =>
            Server.GetTable(numbers).GetChances(rarity).Select((chance, i) => ($"{name} {i}", chance));
    }

    /// <summary>Fails if a frequency deviates from its chance by more than six standard deviations.</summary>
    private static void Compare(string what, IEnumerable<(string Thing, float Chance)> shown, Func<List<string>> draw)
    {
        var drawn = new Dictionary<string, int>();
        for (var i = 0; i < Draws; i++)
            foreach (var thing in draw()) drawn[thing] = drawn.GetValueOrDefault(thing) + 1;
        foreach (var same in shown.GroupBy(entry => entry.Thing))
        {
            var chance = same.Sum(entry => entry.Chance);
            // An outcome that didn't come leaves times at 0 and is still checked.
            drawn.Remove(same.Key, out var times);
            // For a chance of 1% this allows 1000 ± 189 draws. Max keeps a sum rounded to slightly
            // above 1 from making the root NaN.
            Assert.True(Math.Abs(times - chance * Draws) <= 6 * Math.Sqrt(Draws * chance * Math.Max(0, 1 - chance)) + 1,
                $"{what}: {same.Key} is shown with {chance:P2}, and came {times} times");
        }
        Assert.True(drawn.Count == 0, $"{what}: {drawn.Keys.FirstOrDefault()} isn't shown");
    }
}
