using System.Globalization;

namespace Eightfold;

/// <summary>Path of a kind of asset, below the content folder.</summary>
/// <param name="path">Path with the placeholders {0}, {1} … for ids. If one of them stands for a name, it's the last one.</param>
public class Loader(string path)
{
    private const string HeroFolder = "Char_{0}/";
    private const string MagicalFolder = "Char_{0}_Magic_Damage/";

    /// <summary>Number of placeholders in the path.</summary>
    public int ArgumentCount { get; } = path.Count(character => character == '{');

    /// <summary>Fallback for the first id if there is no asset for it.</summary>
    public int? Fallback { get; init; }

    /// <summary>A/B test whose variant is the last id in the path.</summary>
    public AbTest? AbTest { get; init; }

    /// <summary>Heroes whose assets have a variant with magical damage. Without such a variant, the normal asset is used.</summary>
    public MagicalHeroSet MagicalVariants
    {
        get;
        init => (field, MagicalLoader) = (value, new Loader(path.Replace(HeroFolder, MagicalFolder)));
    }

    public Loader? MagicalLoader { get; private init; }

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

/// <summary>A loader for assets of one type.</summary>
public sealed class Loader<T>(string path) : Loader(path) where T : class, IAsset<T>
{
    /// <summary>Returns the loader for one of several folders with the same structure. The folder's name replaces {0}, and {1} becomes {0}.</summary>
    public Loader<T> ForFolder(string folder) => new(Path.Replace("{0}", folder).Replace("{1}", "{0}")) { Fallback = Fallback };
}

/// <summary>Heroes whose assets have a variant with magical damage.</summary>
public enum MagicalHeroSet { None, Listed, All }
