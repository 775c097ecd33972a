using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Eightfold.Tests;

/// <summary>Validates the game's content: loads every file and reports each mistake with file and line.</summary>
public class ContentTests
{
    private static readonly string[] Early = ["server_feature_type", "rank_type", "refresh_time"];

    private static readonly Loader[] Typed = [.. typeof(Loaders).GetFields()
        .Concat(typeof(GameLoaders).GetFields())
        .Where(field => field.FieldType.IsGenericType)
        .Select(field => (Loader)field.GetValue(null)!)];

    [Fact]
    public void EveryFileIsRight()
    {
        using var world = new GameWorld(isSeen: true);
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var assets = World.Assets;
        foreach (var path in Names("", ".xml")) _ = assets.Template(path)?.Problems;
        foreach (var name in Names("art", ".svg")) assets.Sprite(name);
        foreach (var name in Names("shaders", ".glsl")) assets.Get<Material>(name);
        foreach (var name in Names("rigs", ".svg")) _ = assets.Get<SkeletonData>(name)?.Animations;
        WearAll();
        foreach (var name in Names("sounds", ".sound.json").Concat(Names("music", ".music.json"))) assets.Get<SoundClip>(name);
        foreach (var path in Names("", ".json")) assets.ReadJson<JToken>(path);
        foreach (var file in assets.FindFiles("", ".csv")) CheckTable(file, world.Complaints);
        // Images are rasterised in the background, so the number of frames varies.
        while (!assets.Atlas.IsComplete) world.Step();
        Assert.True(world.Complaints.Count == 0, string.Join('\n', world.Complaints));
    }

    /// <summary>Draws a unit with all skins, as skins are only loaded then.</summary>
    private static void WearAll()
    {
        // A small screen takes less time and finds the same mistakes.
        ((NullGraphics)World.Painter.Graphics).Size = new(426, 240);
        new SceneObject("camera").Add<Camera>();
        var hero = new SceneObject("hero").Add<Skeleton>(skeleton => skeleton.Data = World.Assets.Get<SkeletonData>("vuru"));
        hero.ApplySkins([.. Names("skins", ".svg")]);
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
    public void EveryNameInAUnitMeansSomething()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var path in Names("", ".xml").Where(path => Regex.IsMatch(path, "^(Player/controller/Char_|enemy/|pet/controller/pet_)")).ToList())
        {
            var unit = World.Assets.Template(path)!.Create();
            if (unit.Get<PlayerController>() is { } hero) hero.LoadDataHero(Skilled(int.Parse(path[^1..])));
            if (unit.GetInChildren<Skeleton>(includeInactive: true)?.Data is not null) world.Complaints.AddRange(UnitNames.Unknown(unit));
            unit.DestroyNow();
        }
        Assert.True(world.Complaints.Count == 0, string.Join('\n', world.Complaints));
    }

    private static PlayerHero Skilled(int id)
    {
        var hero = new PlayerHero(id);
        for (var skill = 1; skill <= CharacterSkills.Of(id)?.GetLengthSkill(); skill++) hero.Skills[skill] = 1;
        return hero;
    }

    /// <summary>An unread column is either misspelt or useless.</summary>
    [Fact]
    public void EveryColumnIsRead()
    {
        using var world = new GameWorld();
        var tables = new List<Columns>();
        World.Assets.TableRead = tables.Add;
        foreach (var name in Names("conf", ".csv").Select(name => "conf/" + name))
            foreach (var loader in LoadersOf(name))
                ReadAll(typeof(AssetStore).GetMethod(nameof(AssetStore.Get))!
                    .MakeGenericMethod(loader.GetType().GenericTypeArguments)
                    .Invoke(World.Assets, [name])!);
        foreach (var readings in tables.GroupBy(table => table.File))
            foreach (var column in readings.Select(table => table.Unread).Aggregate((left, right) => left.Intersect(right)))
                if (!Early.Contains(column) && IsFilled(readings.Key, column))
                    world.Complaints.Add($"{readings.Key}({readings.First().Line}): nobody reads the column \"{column}\"");
        Assert.True(world.Complaints.Count == 0, string.Join('\n', world.Complaints));
    }

    /// <summary>Returns the loaders whose path pattern matches the table. Of several patterns, the one with the fewest placeholders wins.</summary>
    private static IEnumerable<Loader> LoadersOf(string table) => Typed
        .Where(loader => Regex.IsMatch(table, $"^{Regex.Replace(loader.Path, @"\{\d\}", "[^/]+")}$"))
        .GroupBy(loader => (loader.Path.Count(letter => letter == '{'), -loader.Path.Length))
        .MinBy(loaders => loaders.Key) ?? Enumerable.Empty<Loader>();

    /// <summary>Parses an asset completely: skills parse their levels on demand.</summary>
    private static void ReadAll(object asset)
    {
        var skill = asset as SkillData ?? (asset as TalentSkillData)?.Skill;
        for (var level = 1; level <= skill?.LevelMax; level++) (_, _) = (skill.GetDataLevel(level), skill.GetAttributeLevel(level));
        (asset as SkillChildData)?.GetDataLevel(1);
    }

    /// <summary>Whether a column has any values. The first column doesn't count: it may hold a number or name for human readers.</summary>
    private static bool IsFilled(string file, string column)
    {
        var rows = CsvParser.Parse(World.Assets.ReadText(file)!, file, _ => { }).Select(line => line.Cells).ToList();
        var index = rows[0].FindIndex(name => name.Trim() == column);
        return index > 0 && rows.Skip(1).Any(row => index < row.Count && row[index].Trim() != "");
    }

    private static IEnumerable<string> Names(string folder, string ending) =>
        World.Assets.FindFiles(folder, ending).Select(file => file[(folder.Length > 0 ? folder.Length + 1 : 0)..^ending.Length]);
}
