/*
 * Builds three lookups from an item to the places that give it, for stages, chests and packs, and
 * writes them as a table with one row per item. The local function Sources creates each lookup and
 * uses Unwrap to open containers, so that an item inside a chest is also listed at the stage that
 * gives the chest. Export runs this with the player's rules and saves the text.
 */
using System.Text;

namespace Eightfold;

/// <summary>Lists where each item can be obtained: campaign stages, chests, and whether the shop sells it.</summary>
public static class DropStatistics
{
    public static void Export() =>
        StatisticsFile.Save("statistic_drops.csv", Write(DataAccountPlayer.Rules), "Saved where things come from in\n{0}\nOpen now?");

    public static string Write(RuleBook rules)
    {
        var campaign = rules.Get(Loaders.CampaignConfig);
        // The sort order decides the order of stage ids within a cell. Difficulty comes last, so
        // stages of a map that share the same remainder stand side by side.
        var stages = from world in (int[])[1, 2]
                     from difficulty in Enum.GetValues<DifficultLevel>()
                     from map in campaign.GetMaps(world, difficulty)
                     from stage in campaign.GetStages(map, difficulty)
                     orderby world, map, stage % CampaignHelper.MapUnit, difficulty
                     let reward = rules.Get(Loaders.StageReward, stage)
                     select ($"{stage}", reward.FirstClearReward.Concat(reward.RepeatReward));
        // The order must match the last three headings, because each row gets one cell per lookup.
        ILookup<(TypeResources Type, int Id), string>[] sources =
        [
            Sources(stages),
            Sources(rules.Get(Loaders.ShopGacha).Packs
                .Select(chest => ($"{chest.Id}", (IEnumerable<Resource>)rules.Get(Loaders.ItemRatePacks)[chest.DropTable]!.GetAllItems()))),
            Sources(PurchaseFamily.All.SelectMany(family => family.Packs.All(rules)).Select(static pack => ("yes", (IEnumerable<Resource>)pack.Rewards))),
        ];
        var text = new StringBuilder().AppendLine(StatisticsFile.Row("type", "id", "name", "stages", "chests", "sold"));
        // One source is enough for an item to get a row. A lookup returns an empty sequence for an
        // unknown key, so the other cells stay empty. Distinct reduces repeats: an item in three
        // packs still shows a single "yes".
        foreach (var thing in sources.SelectMany(static source => source.Select(static from => from.Key)).Distinct().Order())
            text.AppendLine(StatisticsFile.Row([
                thing.Type, thing.Id, ThingTexts.GetLocalizeFromType(thing.Type, thing.Id),
                .. sources.Select(source => string.Join(' ', source[thing].Distinct()))
            ]));
        return text.ToString();

        ILookup<(TypeResources Type, int Id), string> Sources(IEnumerable<(string Name, IEnumerable<Resource> Items)> places) =>
            places.SelectMany(place => place.Items.SelectMany(Unwrap).Select(thing => (place.Name, Key: (thing.Type, thing.Id))))
                .ToLookup(found => found.Key, found => found.Name);

        // Containers count as items themselves, and so does everything they can contain.
        IEnumerable<Resource> Unwrap(Resource thing) =>
            thing.Type is TypeResources.RandomItem or TypeResources.ChestItem && rules.Find(thing.Type, thing.Id) is { } wrapped
                ? rules.Get(Loaders.ItemRatePacks)[wrapped.LootTable]!.GetAllItems().SelectMany(Unwrap).Prepend(thing) : [thing];
    }
}
