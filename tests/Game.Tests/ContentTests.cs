using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Eightfold.Tests;

/// <summary>Validates the game's content: loads every file and reports each mistake with file and line.</summary>
public class ContentTests
{
    private static readonly string[] UnreadColumnsAllowed = ["server_feature_type", "rank_type", "refresh_time"];

    private static readonly AssetPath[] TypedPaths = [.. typeof(AssetPaths).GetFields()
        .Concat(typeof(GameAssetPaths).GetFields())
        .Where(field => field.FieldType.IsGenericType)
        .Select(field => (AssetPath)field.GetValue(null)!)];

    [Fact]
    public void EveryFileIsValid()
    {
        using var world = new GameWorld(hasDisplay: true);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var assets = World.Assets;
        foreach (var path in FindNames("", ".xml")) _ = assets.Template(path)?.Problems;
        foreach (var name in FindNames("art", ".svg")) assets.Sprite(name);
        foreach (var name in FindNames("shaders", ".glsl")) assets.Get<Material>(name);
        foreach (var name in FindNames("rigs", ".svg")) _ = assets.Get<SkeletonData>(name)?.Animations;
        DrawAllSkins();
        foreach (var name in FindNames("sounds", ".sound.json").Concat(FindNames("music", ".music.json"))) assets.Get<SoundClip>(name);
        foreach (var path in FindNames("", ".json")) assets.ReadJson<JToken>(path);
        foreach (var file in assets.FindFiles("", ".csv")) CheckTable(file, world.LoggedProblems);
        // Images are rasterised in the background, so the number of frames varies.
        while (!assets.Atlas.IsComplete) world.Step();
        Assert.True(world.LoggedProblems.Count == 0, string.Join('\n', world.LoggedProblems));
    }

    /// <summary>Draws a unit with all skins, as skins are only loaded then.</summary>
    private static void DrawAllSkins()
    {
        // A small screen takes less time and finds the same mistakes.
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(426, 240);
        new SceneObject("camera").Add<Camera>();
        var hero = new SceneObject("hero").Add<Skeleton>(skeleton => skeleton.Data = World.Assets.Get<SkeletonData>("vuru"));
        hero.ApplySkins([.. FindNames("skins", ".svg")]);
    }

    /// <summary>Checks that each row has as many cells as there are columns. The values are checked where they are parsed.</summary>
    private static void CheckTable(string file, List<string> complaints)
    {
        var columns = 0;
        foreach (var (line, cells) in CsvParser.Parse(World.Assets.ReadText(file)!, file, complaints.Add))
            if (columns == 0) columns = cells.Count;
            else if (cells.Count != columns) complaints.Add($"{file}({line}): {cells.Count} cells in {columns} columns");
    }

    [Fact]
    public void EveryNameInUnitTemplatesExists()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var path in FindNames("", ".xml").Where(path => Regex.IsMatch(path, "^(Player/controller/Char_|enemy/|pet/controller/pet_)")).ToList())
        {
            var unit = World.Assets.Template(path)!.Create();
            if (unit.Get<PlayerController>() is { } hero) hero.LoadHero(CreateHeroWithAllSkills(int.Parse(path[^1..])));
            if (unit.GetInChildren<Skeleton>(includeInactive: true)?.Data is not null) world.LoggedProblems.AddRange(UnitNameValidator.FindUnknownNames(unit));
            unit.DestroyNow();
        }
        Assert.True(world.LoggedProblems.Count == 0, string.Join('\n', world.LoggedProblems));
    }

    private static PlayerHero CreateHeroWithAllSkills(int id)
    {
        var hero = new PlayerHero(id);
        for (var skill = 1; skill <= CharacterSkills.Of(id)?.CountLearnableSkills(); skill++) hero.LevelsBySkill[skill] = 1;
        return hero;
    }

    /// <summary>An unread column is either misspelt or useless.</summary>
    [Fact]
    public void EveryTableColumnIsRead()
    {
        using var world = new GameWorld();
        var tables = new List<Columns>();
        World.Assets.OnTableRead = tables.Add;
        foreach (var name in FindNames("conf", ".csv").Select(name => "conf/" + name))
            foreach (var path in FindPaths(name))
                ReadAll(typeof(AssetStore).GetMethod(nameof(AssetStore.Get))!
                    .MakeGenericMethod(path.GetType().GenericTypeArguments)
                    .Invoke(World.Assets, [name])!);
        foreach (var tablesOfFile in tables.GroupBy(table => table.File))
            foreach (var column in tablesOfFile.Select(table => table.UnreadNames).Aggregate((a, b) => a.Intersect(b)))
                if (!UnreadColumnsAllowed.Contains(column) && IsFilled(tablesOfFile.Key, column))
                    world.LoggedProblems.Add($"{tablesOfFile.Key}({tablesOfFile.First().Line}): nobody reads the column \"{column}\"");
        Assert.True(world.LoggedProblems.Count == 0, string.Join('\n', world.LoggedProblems));
    }

    /// <summary>A later burst never appears. Heroes were hurt by an invisible ray, and by an invisible explosion.</summary>
    [Fact]
    public void EveryBurstIsWithinItsCycle()
    {
        using var world = new GameWorld();
        var emitters = new List<ParticleEmitter>();
        foreach (var name in FindNames("effects", ".xml")) World.Assets.Template("effects/" + name)!.Create().GetAllInChildren(emitters, includeInactive: true);
        Assert.Empty(emitters.Where(emitter => emitter.Bursts.Any(burst => burst.Time >= emitter.Duration)).Select(emitter => emitter.Object.Path));
    }

    /// <summary>Without a visual, a hero would suddenly be slower or weaker for no apparent reason.</summary>
    [Fact]
    public void EveryTemporaryStatChangeIsVisible()
    {
        const int maxTemporarySeconds = 60;
        using var world = new GameWorld();
        var invisibleChanges = new List<string>();
        foreach (var file in World.Assets.FindFiles("conf", ".csv"))
        {
            if (Sheet.Read(World.Assets.ReadText(file)!, file) is not [var first, ..] rows || !first.HasColumn("key_0")) continue;
            // The skills of elites have the same id as those of normal enemies.
            foreach (var record in Sheet.Group(rows, first.ColumnNames.First()).SelectMany(group => Sheet.Group(group, "miniboss")))
                foreach (var effect in new ModifierDefinition(record).GetModifierEffects())
                    if (effect is { EffectId: EffectId.StatChanger, Duration: > 0 and < maxTemporarySeconds }
                        && StatusVisuals.Find(effect.VfxEffectDisplay) is null)
                        invisibleChanges.Add(record[0].Position);
        }
        Assert.Empty(invisibleChanges);
    }

    /// <summary>Returns the asset paths whose pattern matches the table. Of several patterns, the one with the fewest placeholders wins.</summary>
    private static IEnumerable<AssetPath> FindPaths(string table) => TypedPaths
        .Where(path => Regex.IsMatch(table, $"^{Regex.Replace(path.Path, @"\{\d\}", "[^/]+")}$"))
        .GroupBy(path => (path.Path.Count(character => character == '{'), -path.Path.Length))
        .MinBy(paths => paths.Key) ?? Enumerable.Empty<AssetPath>();

    /// <summary>Parses an asset completely: skills parse their levels on demand.</summary>
    private static void ReadAll(object asset)
    {
        var skill = asset as SkillData ?? (asset as TalentSkillData)?.Skill;
        for (var level = 1; level <= skill?.MaxLevel; level++) (_, _) = (skill.GetLevelData(level), skill.GetDescriptionRows(level));
        (asset as SkillPartData)?.GetLevelData(1);
    }

    /// <summary>Whether a column has any values. The first column doesn't count: it may hold a number or name for human readers.</summary>
    private static bool IsFilled(string file, string column)
    {
        var rows = CsvParser.Parse(World.Assets.ReadText(file)!, file, _ => { }).Select(line => line.Cells).ToList();
        var index = rows[0].FindIndex(name => name.Trim() == column);
        return index > 0 && rows.Skip(1).Any(row => index < row.Count && row[index].Trim() != "");
    }

    private static IEnumerable<string> FindNames(string folder, string extension) =>
        World.Assets.FindFiles(folder, extension).Select(file => file[(folder.Length > 0 ? folder.Length + 1 : 0)..^extension.Length]);
}
