/*
 * Compares what the server displays for chests and new gear with what it hands out over 100,000
 * draws. Each test turns the displayed tables into pairs of label and chance, and passes a
 * callback that returns the labels of one draw. Compare tallies the labels, removes every
 * displayed one from the tally after checking it, and expects nothing to be left.
 */
namespace Eightfold.Server.Tests;

/// <summary>Displayed chances match the actual draws.</summary>
public sealed class DropChanceTests : ServerTestBase
{
    private const int DrawCount = 100_000;

    [Fact]
    public void ChestDropsMatchDisplayedChances()
    {
        ChangeAccount(player =>
        {
            foreach (var chest in Server.GetTable(AssetPaths.ChestItems).All)
            {
                var pack = Server.Rewards.GetLootTable(player, chest.LootTableId);
                // A draw may land in any rarity, so the chances of all of them form one list.
                Compare($"chest {chest.Id}",
                    Enumerable.Range(0, pack.Rarities.Count)
                        .SelectMany(rarity => pack.GetItemChances(rarity)).Select(entry => (Describe(entry.Item), entry.Chance)),
                    () => [Describe(Server.Rewards.Draw(player, chest.LootTableId))]);
            }
        });

        // The amount belongs to the label: the same item in two amounts is two outcomes.
        static string Describe(Resource item) => $"{item.Type} {item.Id} × {item.Value}";
    }

    /// <summary>Compares the number of bonuses and sockets, and the first bonus.</summary>
    [Theory]
    [InlineData(2001, RarityType.Common)]
    [InlineData(2003, RarityType.Epic)]
    [InlineData(2006, RarityType.Ultimate)]
    public void NewGearMatchesDisplayedChances(int id, RarityType rarity)
    {
        var random = new Random(8);
        var chances = GetCountChances("bonus", AssetPaths.BonusCountChances)
            .Concat(GetCountChances("socket", AssetPaths.SocketCountChances)).Concat(GetFirstBonusChances());
        Compare($"gear {id}", chances, () =>
        {
            var piece = Server.Rewards.CreateGear(id, 1, random);
            // One draw returns several labels, which are counted independently. A piece without
            // bonuses adds no "first" label.
            return [
                .. piece.Bonuses.Take(1).Select(bonus => $"first {bonus.Id}"), .. piece.Bonuses.Select((_, i) => $"bonus {i}"),
                .. piece.Sockets.Select((_, i) => $"socket {i}")
            ];
        });

        IEnumerable<(string, float)> GetFirstBonusChances() => Server.GetTable(AssetPaths.BonusRates).GetChances(EquipmentType.Helm, rarity)
            .Select(option =>
                ($"first {option.Id}", option.Chance * Server.GetTable(AssetPaths.BonusCountChances).GetAtLeastProbabilities(rarity).FirstOrDefault()));

        // The label "bonus 1" appears on pieces with two or more bonuses, which is why at-least
        // probabilities are needed here.
        IEnumerable<(string, float)> GetCountChances(string name, AssetPath<CountDistribution> table) =>
            Server.GetTable(table).GetAtLeastProbabilities(rarity).Select((chance, i) => ($"{name} {i}", chance));
    }

    /// <summary>Fails if a frequency deviates from its chance by more than six standard deviations.</summary>
    private static void Compare(string label, IEnumerable<(string Item, float Chance)> displayedChances, Func<List<string>> drawItems)
    {
        var counts = new Dictionary<string, int>();
        for (var i = 0; i < DrawCount; i++)
            foreach (var item in drawItems()) counts[item] = counts.GetValueOrDefault(item) + 1;
        foreach (var group in displayedChances.GroupBy(entry => entry.Item))
        {
            // An item listed twice, perhaps under two rarities, is drawn under one label, so its
            // chances are added up.
            var chance = group.Sum(entry => entry.Chance);
            counts.Remove(group.Key, out var count);
            // A chance of 50% allows 50,000 ± 949 draws. At 0 or 1 the root vanishes and a
            // deviation of one draw remains.
            Assert.True(Math.Abs(count - chance * DrawCount) <= 6 * Math.Sqrt(DrawCount * chance * Math.Max(0, 1 - chance)) + 1,
                $"{label}: {group.Key} is shown with {chance:P2}, and came {count} times");
        }
        Assert.True(counts.Count == 0, $"{label}: {counts.Keys.FirstOrDefault()} isn't shown");
    }
}
