using System.Globalization;

namespace Eightfold;

/// <summary>
/// Path of the assets of one kind, below the content folder. It doesn't load them itself: the game does so with the
/// extension method <c>Get</c>, the server with <see cref="RuleBook"/>.
/// </summary>
/// <param name="path">Path with the placeholders {0}, {1} … for ids. In some paths, the last placeholder is for a name instead.</param>
public class AssetPath(string path)
{
    private const string HeroFolder = "Char_{0}/";
    private const string MagicalFolder = "Char_{0}_Magic_Damage/";

    /// <summary>Number of placeholders in the path.</summary>
    public int ArgumentCount { get; } = path.Count(character => character == '{');

    /// <summary>Fallback for the first id if there is no asset for it.</summary>
    public int? FallbackId { get; init; }

    /// <summary>A/B test whose variant is the last id in the path.</summary>
    public AbTest? AbTest { get; init; }

    /// <summary>Heroes whose assets have a variant with magical damage. Without such a variant, the normal asset is used.</summary>
    public MagicalHeroSet HeroesWithMagicalVariant
    {
        get;
        init => (field, MagicalVariant) = (value, new AssetPath(path.Replace(HeroFolder, MagicalFolder)));
    }

    public AssetPath? MagicalVariant { get; private init; }

    public string Path => path;

    /// <summary>Fills the placeholders of the path. A name replaces the last one.</summary>
    public string PathOf(int firstId = 0, int secondId = 0, int thirdId = 0, string? name = null)
    {
        if (ArgumentCount == 0) return path;
        object[] arguments = [firstId, secondId, thirdId];
        if (name is not null) arguments[ArgumentCount - 1] = name;
        return string.Format(CultureInfo.InvariantCulture, path, arguments);
    }
}

/// <summary>A path that also knows the type of its assets.</summary>
public sealed class AssetPath<T>(string path) : AssetPath(path) where T : class, IAsset<T>
{
    /// <summary>
    /// Returns the path for one of several folders with the same structure. The folder's name replaces {0}, so that the
    /// first id fills {1}. Not for paths with more placeholders.
    /// </summary>
    public AssetPath<T> ForFolder(string folder) => new(Path.Replace("{0}", folder).Replace("{1}", "{0}")) { FallbackId = FallbackId };
}

/// <summary>Heroes whose assets have a variant with magical damage: none, those listed in the table "hero_id_magic_damage", or all.</summary>
public enum MagicalHeroSet { None, ListedInAbTest, All }
