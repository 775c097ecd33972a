using Newtonsoft.Json.Linq;

namespace Eightfold.Tests;

/// <summary>The compiler of the content: loads every file and names each mistake with file and line.</summary>
public class ContentTests
{
    [Fact]
    public void EveryFileIsRight()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var assets = World.Assets;
        foreach (var path in Names("", ".xml")) _ = assets.Template(path)?.Problems;
        foreach (var name in Names("art", ".svg")) assets.Sprite(name);
        foreach (var name in Names("shaders", ".glsl")) assets.Get<Material>(name);
        foreach (var name in Names("rigs", ".svg")) _ = assets.Get<SkeletonData>(name)?.Animations;
        WearAll();
        foreach (var name in Names("sounds", ".sound.json").Concat(Names("music", ".music.json"))) assets.Get<SoundClip>(name);
        foreach (var path in Names("", ".json")) assets.Record<JToken>(path);
        foreach (var file in assets.Files("", ".csv")) CheckTable(file, world.Complaints);
        world.StepUntil(() => assets.Atlas.IsComplete);
        Assert.True(world.Complaints.Count == 0, string.Join('\n', world.Complaints));
    }

    /// <summary>Skins are read once a unit that wears them is drawn.</summary>
    private static void WearAll()
    {
        new SceneObject("camera").Add<Camera>();
        var hero = new SceneObject("hero").Add<Skeleton>(skeleton => skeleton.Data = World.Assets.Get<SkeletonData>("vuru"));
        hero.Wear([.. Names("skins", ".svg")]);
    }

    /// <summary>Its rows are read with the feature that they belong to; here they only have to fit their columns.</summary>
    private static void CheckTable(string file, List<string> complaints)
    {
        var columns = 0;
        foreach (var (line, cells) in Table.Split(World.Assets.Text(file)!, file, complaints.Add))
            if (columns == 0) columns = cells.Count;
            else if (cells.Count != columns) complaints.Add($"{file}({line}): {cells.Count} cells in {columns} columns");
    }

    private static IEnumerable<string> Names(string folder, string ending) =>
        World.Assets.Files(folder, ending).Select(file => file[(folder.Length > 0 ? folder.Length + 1 : 0)..^ending.Length]);
}
