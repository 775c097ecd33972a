namespace Eightfold.Engine;

/// <summary>Turns the tree of a template into a plan; what is wrong in it is reported and left out.</summary>
internal sealed class TemplateCompiler
{
    /// <summary>What makes its object an element of the user interface, being at home nowhere else.</summary>
    private static readonly Type[] UiParts =
    [
        typeof(Canvas), typeof(Graphic), typeof(Control), typeof(Group), typeof(ClipArea), typeof(LayoutGroup), typeof(LayoutItem),
        typeof(FitContent), typeof(ScrollView), typeof(ListView),
    ];

    private readonly AssetStore _assets;
    private readonly Action<Place, string> _report;
    private readonly ValueReader _values;
    private readonly List<ObjectNode> _nodes = [];
    private readonly List<(ComponentPlan Plan, Element? Element)> _components = [];
    private readonly List<Filling> _fillings = [];

    private TemplateCompiler(AssetStore assets, Action<Place, string> report)
    {
        _assets = assets;
        _report = report;
        _values = new ValueReader(assets, report);
    }

    public static TemplatePlan Compile(Element root, AssetStore assets, Action<Place, string> report)
    {
        var compiler = new TemplateCompiler(assets, report);
        compiler.Number(root, null);
        for (var i = 0; i < compiler._components.Count; i++) compiler.ReadComponent(i);
        return new TemplatePlan
        {
            Objects = compiler._nodes.ConvertAll(compiler.ReadObject),
            Components = compiler._components.ConvertAll(component => component.Plan),
            Fillings = compiler._fillings,
            Needs = compiler._values.Needs,
        };
    }

    /// <summary>Gives all objects and components their numbers, so that members can refer to any of them.</summary>
    private void Number(Element element, ObjectNode? parent)
    {
        var node = new ObjectNode(element, _nodes.Count, parent);
        _nodes.Add(node);
        parent?.Children.Add(node);
        if (element.Problem is { } broken) AddPlaceholder(node, element.Place, broken);
        foreach (var child in element.Children)
            if (child.IsObject) Number(child, node);
            else if (!child.IsComponent) _report(child.Place, $"<{child.Name}> is no object; components begin with a capital");
            else if (_assets.Types.Find(child.Name, typeof(SceneComponent)) is { } type) AddComponent(node, type, child.Place, child);
            else
            {
                var problem = $"there is no component {child.Name}";
                _report(child.Place, problem);
                AddPlaceholder(node, child.Place, problem);
            }
    }

    private void AddPlaceholder(ObjectNode node, Place place, string problem)
    {
        var says = Member.Find(typeof(Placeholder), nameof(Placeholder.Problem))!;
        _fillings.Add(new Filling(_components.Count, says, new FixedValue(place.Name(problem)), place));
        AddComponent(node, typeof(Placeholder), place, null);
    }

    private void AddComponent(ObjectNode node, Type type, Place place, Element? element)
    {
        node.Components.Add((_components.Count, type));
        node.Placement.IsUi |= Array.Exists(UiParts, part => part.IsAssignableFrom(type));
        _components.Add((new ComponentPlan(node.Index, type, place), element));
    }

    private ObjectPlan ReadObject(ObjectNode node)
    {
        var plan = new ObjectPlan(node.Name, node.Parent?.Index ?? 0, node.Placement);
        foreach (var setting in node.Element.Settings)
        {
            var text = setting.Text;
            switch (setting.Name)
            {
                case "name":
                    break;
                case "tag":
                    plan = plan with { Tag = text };
                    break;
                case "active" when Literals.Read(typeof(bool), text) is bool active:
                    plan = plan with { IsActive = active };
                    break;
                case "layer" when Layer(text) is { } layer:
                    plan = plan with { Layer = layer };
                    break;
                default:
                    var isRight = setting.Name is "active" or "layer" ? false : node.Placement.Read(setting.Name, text);
                    if (isRight is null) _report(setting.Place, $"an object has no \"{setting.Name}\"");
                    if (isRight is false) _report(setting.Place, $"\"{text}\" is no {setting.Name}");
                    break;
            }
        }
        return plan;
    }

    private static int? Layer(string text) =>
        World.Collisions.Layers.Find(text) is var named and >= 0 ? named : (int?)Literals.Read(typeof(int), text);

    private void ReadComponent(int index)
    {
        var (plan, element) = _components[index];
        if (element is null) return;
        var node = _nodes[plan.Object];
        var written = new HashSet<Member>();
        foreach (var (member, value, place) in _values.ReadMembers(plan.Type, element, node))
        {
            written.Add(member);
            _fillings.Add(new Filling(index, member, value, place));
            if (value is FixedValue { Shared: Sprite sprite }) node.Placement.NaturalSize = sprite.BodySize;
        }
        foreach (var member in Member.Of(plan.Type).Values)
            if (!written.Contains(member) && ValueReader.IsReference(member.Type))
                FillByName(index, plan, member, node);
    }

    /// <summary>What isn't written is taken from the descendant of the same name.</summary>
    private void FillByName(int index, ComponentPlan plan, Member member, ObjectNode node)
    {
        if (node.Below(member.Name, found => ValueReader.Refer(found, member.Type) is not null) is { } found)
            _fillings.Add(new Filling(index, member, ValueReader.Refer(found, member.Type)!, plan.Place));
        else if (member.IsRequired)
            _report(plan.Place, $"{plan.Type.Name} needs an object \"{Member.Key(member.Name)}\" with a {member.Type.Name}");
    }
}
