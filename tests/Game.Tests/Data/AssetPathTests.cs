/*
 * Checks that asset paths lead to files, and how assets are found, replaced by fallbacks and
 * cached. The first test compares the path fields of two classes with the real files by
 * reflection. The others read assets through a game world, in which some files are simulated by a
 * text override and the cache lasts as long as its scene.
 */
using System.Text.RegularExpressions;
using Xunit.Abstractions;

namespace Eightfold.Tests;

public partial class AssetPathTests(ITestOutputHelper output)
{
    /// <summary>
    /// Every typed path needs a file whose path has the same case, as some file systems are case-sensitive. Untyped
    /// paths without a file are only listed.
    /// </summary>
    [Fact]
    public void EveryTypedPathLeadsToAFile()
    {
        using var world = new GameWorld();
        // Asset paths have no extension, so file names are cut at their first dot.
        var files = World.Assets.FindFiles("", "").Select(file => file.Split('.')[0]).ToHashSet();
        // A field name may occur in only one of the two classes, as ToDictionary throws on a
        // duplicate.
        var paths = typeof(AssetPaths).GetFields().Concat(typeof(GameAssetPaths).GetFields()).ToDictionary(field => field.Name,
            field => (AssetPath)field.GetValue(null)!);
        // If reflection found no fields, the checks below would pass without testing anything.
        Assert.True(paths.Count > 300);

        var missing = paths.Where(path => !HasFile(path.Value, RegexOptions.None)).ToList();
        // A path that matches only when case is ignored fails here, whether it's typed or not.
        Assert.Equal([], missing.Where(path => HasFile(path.Value, RegexOptions.IgnoreCase)).Select(path => $"{path.Value.Path} is spelt otherwise"));
        // Typed paths are those of a generic type, which names the asset's class.
        Assert.Equal([], missing.Where(path => path.Value.GetType().IsGenericType).Select(path => path.Value.Path));
        foreach (var (name, path) in missing) output.WriteLine($"{name}: {path.Path}");

        bool HasFile(AssetPath path, RegexOptions options)
        {
            if (!path.Path.Contains('{'))
                return options == RegexOptions.None ? files.Contains(path.Path) : files.Contains(path.Path, StringComparer.OrdinalIgnoreCase);
            // Each placeholder stands for one or more characters within a folder or file name, so
            // "map/{0}_{1}_{2}" is met by "map/1_2_Hard" but not by a file in a subfolder.
            var pattern = new Regex($"^{Placeholder().Replace(path.Path, "[^/]+")}$", options);
            return files.Any(file => pattern.IsMatch(file));
        }
    }

    [Fact]
    public void MissingAssetUsesFallback()
    {
        using var world = new GameWorld();
        World.Assets.TextOverride = file => file is "map/1_2_Hard.xml" or "map/1_2_Normal.xml" or "pack_1/data.xml" ? $"<object name=\"{file}\" />" : null;
        var map = new AssetPath("map/{0}_{1}_{2}");
        // There is no Nightmare map, so the Hard one is used. For level 1_3 neither exists, which
        // gives null without a logged problem.
        Assert.Equal("map/1_2_Hard", map.Get<Template>(1, 2, DifficultyLevel.Nightmare)!.Path);
        Assert.Equal("map/1_2_Normal", map.Get<Template>(1, 2, DifficultyLevel.Normal)!.Path);
        Assert.Null(map.Get<Template>(1, 3, DifficultyLevel.Nightmare));
        // Pack 3 doesn't exist, so the path is filled in again with the fallback 1.
        Assert.Equal("pack_1/data", new AssetPath("pack_{0}/data") { FallbackId = 1 }.Get<Template>(3)!.Path);
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>A changed remote setting applies from the next call on.</summary>
    [Fact]
    public void AbTestVariantSelectsOtherAssets()
    {
        using var world = new GameWorld();
        World.Assets.TextOverride = file => file is "Player/skill/Char_4/Jump.xml" or "Player/skill/Char_4_Magic_Damage/Jump.xml"
            or "Player/skill/Char_3/Jump.xml" or "Player/skill/Char_3_Magic_Damage/Jump.xml" ? "<object />" : null;
        // The stats are loaded before the setting changes, to show below that a cached asset isn't
        // kept for the new variant.
        var (remote, enemy) = (RemoteConfig.Instance, GameAssetPaths.EnemyStats.Get(0));
        Assert.Equal("Player/skill/Char_4/Jump", GameAssetPaths.HeroActionTemplate.Get<Template>(4, "Jump")!.Path);
        remote.SetOverride(AbTest.MagicalDamage, 2);
        Assert.Equal("Player/skill/Char_4_Magic_Damage/Jump", GameAssetPaths.HeroActionTemplate.Get<Template>(4, "Jump")!.Path);
        // Files of the variant exist for hero 3 as well, so it's not a missing file that keeps him
        // on the usual path.
        Assert.Equal("Player/skill/Char_3/Jump", GameAssetPaths.HeroActionTemplate.Get<Template>(3, "Jump")!.Path);
        Assert.NotSame(enemy, GameAssetPaths.EnemyStats.Get(0));
        Assert.NotNull(GameAssetPaths.EnemyStats.Get(0));
    }

    [Fact]
    public void CachedAssetIsReturnedImmediately()
    {
        using var world = new GameWorld();
        var results = new List<object?>();
        var assetCache = SceneAssetCache.Instance;
        assetCache.LoadAsync<EditionConfig>("version", "version", results.Add);
        // The first load calls back in a later frame, the second one within the call, as no step
        // follows it.
        Assert.Empty(results);
        world.Step(2);
        assetCache.LoadAsync<EditionConfig>("version", "version", results.Add);
        Assert.Equal(2, results.Count);
        Assert.Same(results[0]!, results[1]);
    }

    [Fact]
    public void MissingAssetIsSearchedOncePerScene()
    {
        using var world = new GameWorld();
        Assert.Null(Find());
        var addedTemplate = Template.FromText("<object />", "guests/late");
        // The failed search is remembered, so a template added later stays hidden until the scene
        // changes.
        Assert.Null(Find());
        World.Scenes.Load("next", () => { });
        world.Step(2);
        Assert.Same(addedTemplate, Find());

        // The instance is read on each call, as the next scene has a cache of its own.
        static Template? Find() => SceneAssetCache.Instance.Load<Template>("guests", "late");
    }

    [GeneratedRegex(@"\{\d\}")]
    private static partial Regex Placeholder();
}
