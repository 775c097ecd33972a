using System.Numerics;

namespace Eightfold.Engine;

/// <summary>An object as a file describes it, compiled once, copied often.</summary>
public sealed class Template : IAsset<Template>
{
    private readonly AssetStore _assets;
    private readonly string _xml;
    private readonly List<string> _problems = [];
    private Element? _tree;
    private TemplatePlan? _plan;
    private HashSet<IAsset>? _needs;

    private Template(AssetStore assets, string path, string xml)
    {
        _assets = assets;
        _xml = xml;
        Path = path;
    }

    public string Path { get; }

    /// <summary>Whether the pixels and samples that it names are there, and those of the templates that it names.</summary>
    public bool IsReady => Readiness >= 1;

    /// <summary>The share of them that is there, 0 to 1.</summary>
    public float Readiness
    {
        get
        {
            _needs ??= Collect([], []);
            return _needs.Count == 0 ? 1 : _needs.Count(asset => asset.IsReady) / (float)_needs.Count;
        }
    }

    /// <summary>What is wrong in it, each with file and line.</summary>
    public IReadOnlyList<string> Problems
    {
        get
        {
            _ = Plan;
            return _problems;
        }
    }

    /// <summary>Its file can't be read: its copies only say so.</summary>
    public bool IsBroken => Tree.Problem is not null;

    internal bool IsBeingRead { get; private set; }

    /// <summary>All that it says, with what it uses.</summary>
    internal Element Tree
    {
        get
        {
            if (_tree is not null) return _tree;
            IsBeingRead = true;
            _tree = new TemplateReader(_assets, Report).Read(_xml, Path + ".xml");
            IsBeingRead = false;
            return _tree;
        }
    }

    private TemplatePlan Plan => _plan ??= TemplateCompiler.Compile(Tree, _assets, Report);

    /// <summary>A template that stands in no file, for tests and tools. Others find it by its path from now on.</summary>
    public static Template FromText(string xml, string path = "text")
    {
        var template = new Template(World.Assets, path, xml);
        World.Assets.Keep(path, template);
        return template;
    }

    /// <summary>Stands for one that can't be found: its copies say so.</summary>
    internal static Template Missing(string path)
    {
        var file = path + ".xml";
        return new Template(World.Assets, path, "") { _tree = Element.Broken(new Place(file, 0), "there is no such file") };
    }

    static Template? IAsset<Template>.Load(AssetStore assets, string name) =>
        assets.Text(name + ".xml") is { } xml ? new Template(assets, name, xml) : null;

    /// <summary>A copy, built whole; its first callbacks have run when it returns.</summary>
    public SceneObject Create(Transform? parent = null)
    {
        var copy = Plan.Build(parent);
        copy.Wake();
        return copy;
    }

    /// <summary>A copy that is switched off: it can be filled before it is seen, and is activated once.</summary>
    public SceneObject CreateInactive(Transform? parent = null)
    {
        var copy = Plan.Build(parent);
        copy.ActiveSelf = false;
        copy.Wake();
        return copy;
    }

    /// <summary>A copy at a place in the world.</summary>
    public SceneObject Create(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var copy = Plan.Build(parent);
        copy.Transform.Place(position, rotation);
        copy.Wake();
        return copy;
    }

    /// <summary>Templates may name each other in a circle.</summary>
    private HashSet<IAsset> Collect(HashSet<IAsset> needs, HashSet<Template> seen)
    {
        if (!seen.Add(this)) return needs;
        foreach (var asset in Plan.Needs)
            if (asset is Template template) template.Collect(needs, seen);
            else needs.Add(asset);
        return needs;
    }

    private void Report(Place place, string problem)
    {
        _problems.Add(place.Name(problem));
        _assets.Tell(place.Name(problem));
    }
}
