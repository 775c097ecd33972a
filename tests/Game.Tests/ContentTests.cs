using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Eightfold.Tests;

/// <summary>The compiler of the content: loads every file and names each mistake with file and line.</summary>
public class ContentTests
{
    /// <summary>The features that read these columns are still to come.</summary>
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
        // That they are painted in the end is sure, but not when.
        while (!assets.Atlas.IsComplete) world.Step();
        Assert.True(world.Complaints.Count == 0, string.Join('\n', world.Complaints));
    }

    /// <summary>Skins are read once a unit that wears them is drawn.</summary>
    private static void WearAll()
    {
        // What can't be painted can't be painted small either.
        ((NullGraphics)World.Painter.Graphics).Size = new(426, 240);
        new SceneObject("camera").Add<Camera>();
        var hero = new SceneObject("hero").Add<Skeleton>(skeleton => skeleton.Data = World.Assets.Get<SkeletonData>("vuru"));
        hero.ApplySkins([.. Names("skins", ".svg")]);
    }

    /// <summary>Its rows are read with the feature that they belong to; here they only have to fit their columns.</summary>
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

    /// <summary>A hero who has learned all there is.</summary>
    private static PlayerHero Skilled(int id)
    {
        var hero = new PlayerHero(id);
        for (var skill = 1; skill <= CharacterSkills.Of(id)?.GetLengthSkill(); skill++) hero.Skills[skill] = 1;
        return hero;
    }

    /// <summary>A column that nobody asks for is misspelt, or of no use.</summary>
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

    /// <summary>Whoever finds the table under this name: the loaders with the most exact path.</summary>
    private static IEnumerable<Loader> LoadersOf(string table) => Typed
        .Where(loader => Regex.IsMatch(table, $"^{Regex.Replace(loader.Path, @"\{\d\}", "[^/]+")}$"))
        .GroupBy(loader => (loader.Path.Count(letter => letter == '{'), -loader.Path.Length))
        .MinBy(loaders => loaders.Key) ?? Enumerable.Empty<Loader>();

    /// <summary>The levels of a skill are read when they are asked for.</summary>
    private static void ReadAll(object asset)
    {
        var skill = asset as SkillData ?? (asset as TalentSkillData)?.Skill;
        for (var level = 1; level <= skill?.LevelMax; level++) (_, _) = (skill.GetDataLevel(level), skill.GetAttributeLevel(level));
        (asset as SkillChildData)?.GetDataLevel(1);
    }

    /// <summary>The first column may be there for people: a number or a name. An empty one says nothing.</summary>
    private static bool IsFilled(string file, string column)
    {
        var rows = CsvParser.Parse(World.Assets.ReadText(file)!, file, _ => { }).Select(line => line.Cells).ToList();
        var index = rows[0].FindIndex(name => name.Trim() == column);
        return index > 0 && rows.Skip(1).Any(row => index < row.Count && row[index].Trim() != "");
    }

    private static IEnumerable<string> Names(string folder, string ending) =>
        World.Assets.FindFiles(folder, ending).Select(file => file[(folder.Length > 0 ? folder.Length + 1 : 0)..^ending.Length]);
}
