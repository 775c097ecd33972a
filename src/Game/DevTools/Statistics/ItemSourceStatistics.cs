/*
 * Answers where an item comes from by collecting pairs of place and item from stages, chests and
 * packs, then inverting them into lookups by item. CreateCsv merges the keys of these lookups into
 * rows, with one cell per lookup. Containers are opened recursively on the way, so their contents
 * count for the place that gives the container. Export passes in the player's rules and saves the
 * result.
 */
using System.Text;

namespace Eightfold;

/// <summary>Lists where each item can be obtained: campaign stages, chests, and whether the shop sells it.</summary>
public static class ItemSourceStatistics
{
    public static void Export() =>
        StatisticsFile.Save("statistic_drops.csv", CreateCsv(DataAccountPlayer.Rules), "Saved where things come from in\n{0}\nOpen now?");

    public static string CreateCsv(RuleBook rules)
    {
        var campaign = rules.Get(AssetPaths.CampaignConfig);
        // Rewards for the first clear and for repeats are joined, so the table does not tell them
        // apart. Lookups keep the order of their input, which makes this sorting visible in the
        // "stages" cells.
        var stages = from world in (int[])[1, 2]
                     from difficulty in Enum.GetValues<DifficultyLevel>()
                     from map in campaign.GetMaps(world, difficulty)
                     from stage in campaign.GetStages(map, difficulty)
                     orderby world, map, stage % CampaignHelper.MapFactor, difficulty
                     let reward = rules.Get(AssetPaths.StageDefinition, stage)
                     select ($"{stage}", reward.FirstClearRewards.Concat(reward.RepeatRewards));
        // A lookup added here also needs a heading at the same position below, since rows are
        // filled in array order.
        ILookup<(ResourceType Type, int Id), string>[] sources =
        [
            Sources(stages),
            Sources(rules.Get(AssetPaths.ShopChests).Chests
                .Select(chest => ($"{chest.Id}", (IEnumerable<Resource>)rules.Get(AssetPaths.LootTables)[chest.LootTableId]!.GetAllItems()))),
            Sources(PackFamily.All.SelectMany(family => family.Packs.All(rules)).Select(static pack => ("yes", (IEnumerable<Resource>)pack.Rewards))),
        ];
        var text = new StringBuilder().AppendLine(StatisticsFile.JoinCells("type", "id", "name", "stages", "chests", "sold"));
        // Items are identified by type and id together, so equal ids of different types get
        // separate rows. A stage that gives an item both at first clear and on repeats is named
        // once, because of Distinct.
        foreach (var item in sources.SelectMany(static source => source.Select(static group => group.Key)).Distinct().Order())
            text.AppendLine(StatisticsFile.JoinCells([
                item.Type, item.Id, ItemTexts.GetName(item.Type, item.Id),
                .. sources.Select(source => string.Join(' ', source[item].Distinct()))
            ]));
        return text.ToString();

        // Pairs each item, including those found inside containers, with the name of its place.
        // Unwrap follows loot tables without a depth limit, so a table must not lead back to
        // itself.
        ILookup<(ResourceType Type, int Id), string> Sources(IEnumerable<(string Name, IEnumerable<Resource> Items)> places) =>
            places.SelectMany(place => place.Items.SelectMany(Unwrap).Select(item => (place.Name, Key: (item.Type, item.Id))))
                .ToLookup(found => found.Key, found => found.Name);

        // Containers count as items themselves, and so does everything they can contain.
        IEnumerable<Resource> Unwrap(Resource item) =>
            item.Type is ResourceType.RandomItem or ResourceType.ChestItem && rules.Find(item.Type, item.Id) is { } container
                ? rules.Get(AssetPaths.LootTables)[container.LootTableId]!.GetAllItems().SelectMany(Unwrap).Prepend(item) : [item];
    }
}
