using System.Numerics;

namespace Eightfold.Engine;

/// <summary>An object with its children, described in an XML file. It's compiled once and instantiated often.</summary>
public sealed class Template : IAsset<Template>
{
    private readonly AssetStore _assets;
    private readonly string _xml;
    private readonly List<string> _problems = [];
    private TemplateElement? _root;
    private TemplatePlan? _plan;
    private HashSet<IAsset>? _requiredAssets;

    private Template(AssetStore assets, string path, string xml)
    {
        _assets = assets;
        _xml = xml;
        Path = path;
    }

    public string Path { get; }

    /// <summary>Whether all textures and sounds that the template uses are loaded, including those of other templates that it refers to.</summary>
    public bool IsReady => LoadedFraction >= 1;

    /// <summary>Loaded fraction of the textures and sounds that the template needs, 0 to 1.</summary>
    public float LoadedFraction
    {
        get
        {
            _requiredAssets ??= CollectRequiredAssets([], []);
            return _requiredAssets.Count == 0 ? 1 : _requiredAssets.Count(asset => asset.IsReady) / (float)_requiredAssets.Count;
        }
    }

    /// <summary>Errors, each with file and line.</summary>
    public IReadOnlyList<string> Problems
    {
        get
        {
            _ = Plan;
            return _problems;
        }
    }

    /// <summary>Whether the file can't be read. Instances then only show the error.</summary>
    public bool IsBroken => Root.Problem is not null;

    internal bool IsParsing { get; private set; }

    /// <summary>Root element, with all <c>use</c> elements expanded.</summary>
    internal TemplateElement Root
    {
        get
        {
            if (_root is not null) return _root;
            IsParsing = true;
            try
            {
                return _root = new TemplateReader(_assets, Report).Read(_xml, Path + ".xml");
            }
            finally
            {
                IsParsing = false;
            }
        }
    }

    private TemplatePlan Plan => _plan ??= TemplateCompiler.Compile(Root, _assets, Report);

    /// <summary>Creates a template from text, for tests and tools. From then on it can be found by its path.</summary>
    public static Template FromText(string xml, string path = "text")
    {
        var template = new Template(World.Assets, path, xml);
        World.Assets.AddToCache(path, template);
        return template;
    }

    /// <summary>Creates a placeholder for a missing template. Its instances show the error.</summary>
    internal static Template CreatePlaceholder(string path)
    {
        var file = path + ".xml";
        return new Template(World.Assets, path, "") { _root = TemplateElement.CreateBroken(new FileLocation(file, 0), "there is no such file") };
    }

    static Template? IAsset<Template>.Load(AssetStore assets, string name) =>
        assets.ReadText(name + ".xml") is { } xml ? new Template(assets, name, xml) : null;

    /// <summary>Creates an instance. Its first callbacks have run when this returns.</summary>
    public SceneObject Create(Transform? parent = null)
    {
        var instance = Plan.Instantiate(parent);
        instance.Wake();
        return instance;
    }

    /// <summary>Creates an inactive instance, so that it can be filled before it's visible and is activated only once.</summary>
    public SceneObject CreateInactive(Transform? parent = null)
    {
        var instance = Plan.Instantiate(parent);
        instance.ActiveSelf = false;
        instance.Wake();
        return instance;
    }

    /// <summary>Creates an instance at a position in the world.</summary>
    public SceneObject Create(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var instance = Plan.Instantiate(parent);
        instance.Transform.Teleport(position, rotation);
        instance.Wake();
        return instance;
    }

    /// <summary>Collects the assets of this template and of those that it refers to. References may be circular.</summary>
    private HashSet<IAsset> CollectRequiredAssets(HashSet<IAsset> requiredAssets, HashSet<Template> visited)
    {
        if (!visited.Add(this)) return requiredAssets;
        foreach (var asset in Plan.RequiredAssets)
            if (asset is Template template) template.CollectRequiredAssets(requiredAssets, visited);
            else requiredAssets.Add(asset);
        return requiredAssets;
    }

    private void Report(FileLocation location, string problem)
    {
        _problems.Add(location.Describe(problem));
        _assets.LogOnce(location.Describe(problem));
    }
}
