/*
 * Turns the element tree of a template into the flat lists of a TemplatePlan, in two passes that
 * share the lists of one compiler instance. AssignIndices walks the tree depth-first and gives
 * objects and components their indices; ReadComponent and ReadObject then read the attributes,
 * when references can already point to any index. A component's position in _components is the
 * index that assignments use, so entries are only appended. Unknown components become a
 * Placeholder that carries the error, while other invalid input is reported and left out.
 */
namespace Eightfold.Engine;

/// <summary>Compiles the elements of a template into a plan. Errors are reported, and the affected parts are skipped.</summary>
internal sealed class TemplateCompiler
{
    /// <summary>Components that only work in the UI, and therefore make their object a UI element.</summary>
    private static readonly Type[] UiComponents =
    [
        typeof(Canvas), typeof(Graphic), typeof(Control), typeof(UiGroup), typeof(ClipArea), typeof(LayoutGroup), typeof(LayoutItem),
        typeof(FitContent), typeof(ScrollView), typeof(ListView),
    ];

    private readonly AssetStore _assets;
    private readonly Action<FileLocation, string> _report;
    private readonly ValueReader _valueReader;
    private readonly List<ObjectNode> _nodes = [];
    /// <summary>
    /// The element is null for a placeholder, which has no attributes to read.
    /// </summary>
    private readonly List<(ComponentPlan Plan, TemplateElement? Element)> _components = [];
    private readonly List<MemberAssignment> _assignments = [];

    private TemplateCompiler(AssetStore assets, Action<FileLocation, string> report)
    {
        _assets = assets;
        _report = report;
        _valueReader = new ValueReader(assets, report);
    }

    public static TemplatePlan Compile(TemplateElement root, AssetStore assets, Action<FileLocation, string> report)
    {
        var compiler = new TemplateCompiler(assets, report);
        compiler.AssignIndices(root, null);
        // Starts only after the whole tree has its indices, because a member may refer to an
        // object further down.
        for (var i = 0; i < compiler._components.Count; i++) compiler.ReadComponent(i);
        return new TemplatePlan
        {
            Objects = compiler._nodes.ConvertAll(compiler.ReadObject),
            Components = compiler._components.ConvertAll(component => component.Plan),
            Assignments = compiler._assignments,
            RequiredAssets = compiler._valueReader.RequiredAssets,
        };
    }

    /// <summary>Assigns indices to all objects and components, so that members can refer to any of them.</summary>
    private void AssignIndices(TemplateElement element, ObjectNode? parent)
    {
        // The count before adding is the node's own index, so a parent's index is lower than its
        // children's. TemplatePlan.Instantiate relies on this to find the parent already created.
        var node = new ObjectNode(element, _nodes.Count, parent);
        _nodes.Add(node);
        parent?.Children.Add(node);
        if (element.Problem is { } parseProblem) AddPlaceholder(node, element.Location, parseProblem);
        foreach (var child in element.Children)
            if (child.IsObject) AssignIndices(child, node);
            else if (!child.IsComponent) _report(child.Location, $"<{child.Name}> is no object; components begin with a capital");
            else if (_assets.Types.Find(child.Name, typeof(SceneComponent)) is { } type) AddComponent(node, type, child.Location, child);
            else
            {
                var problem = $"there is no component {child.Name}";
                _report(child.Location, problem);
                AddPlaceholder(node, child.Location, problem);
            }
    }

    private void AddPlaceholder(ObjectNode node, FileLocation location, string problem)
    {
        var problemMember = Member.Find(typeof(Placeholder), nameof(Placeholder.Problem))!;
        // Must come before AddComponent: the current count is the index that the placeholder is
        // about to get. With three components so far, the assignment refers to index 3, and
        // AddComponent then fills that position.
        _assignments.Add(new MemberAssignment(_components.Count, problemMember, new FixedValue(location.Describe(problem)), location));
        AddComponent(node, typeof(Placeholder), location, null);
    }

    private void AddComponent(ObjectNode node, Type type, FileLocation location, TemplateElement? element)
    {
        node.Components.Add((_components.Count, type));
        // Subclasses of the listed types count too. One such component is enough, and later ones
        // can't undo it.
        node.Placement.IsUi |= Array.Exists(UiComponents, uiComponent => uiComponent.IsAssignableFrom(type));
        _components.Add((new ComponentPlan(node.Index, type, location), element));
    }

    private ObjectPlan ReadObject(ObjectNode node)
    {
        // The plan shares the node's Placement rather than copying it, so attributes read below
        // still reach the plan.
        var plan = new ObjectPlan(node.Name, node.Parent?.Index ?? 0, node.Placement);
        foreach (var attribute in node.Element.Attributes)
        {
            var text = attribute.Text;
            switch (attribute.Name)
            {
                case "name":
                    break;
                case "tag":
                    plan = plan with { Tag = text };
                    break;
                case "active" when Literals.Parse(typeof(bool), text) is bool active:
                    plan = plan with { IsActive = active };
                    break;
                case "layer" when ParseLayer(text) is { } layer:
                    plan = plan with { Layer = layer };
                    break;
                default:
                    // "active" and "layer" get here only if their value failed to parse above.
                    // Placement would return null for them, and the error would wrongly say that
                    // the attribute is unknown: active="maybe" has to give "maybe" is no active.
                    var isValid = attribute.Name is "active" or "layer" ? false : node.Placement.Read(attribute.Name, text);
                    if (isValid is null) _report(attribute.Location, $"an object has no \"{attribute.Name}\"");
                    if (isValid is false) _report(attribute.Location, $"\"{text}\" is no {attribute.Name}");
                    break;
            }
        }
        return plan;
    }

    /// <summary>
    /// A layer name takes precedence over a number. The result is null if the text is neither,
    /// which makes ReadObject report it.
    /// </summary>
    private static int? ParseLayer(string text) =>
        World.Collisions.Layers.Find(text) is var layerIndex and >= 0 ? layerIndex : (int?)Literals.Parse(typeof(int), text);

    private void ReadComponent(int index)
    {
        var (plan, element) = _components[index];
        if (element is null) return;
        var node = _nodes[plan.ObjectIndex];
        var assigned = new HashSet<Member>();
        foreach (var (member, value, location) in _valueReader.ReadMembers(plan.Type, element, node))
        {
            assigned.Add(member);
            _assignments.Add(new MemberAssignment(index, member, value, location));
            // Placement uses this size only if the object has no "size" attribute. If several
            // sprites are assigned, the last one read counts.
            if (value is FixedValue { SharedValue: Sprite sprite }) node.Placement.NaturalSize = sprite.BodySize;
        }
        // Explicit values win: only reference members that the element left unset are searched by
        // name.
        foreach (var member in Member.GetAll(plan.Type).Values)
            if (!assigned.Contains(member) && ValueReader.IsReference(member.Type))
                AssignByName(index, plan, member, node);
    }

    /// <summary>Sets a member that has no attribute to the descendant of the same name, or to a component of it.</summary>
    private void AssignByName(int index, ComponentPlan plan, Member member, ObjectNode node)
    {
        // The predicate passes over objects of the same name that can't supply the member's type,
        // so the second CreateReference call gets a node that already passed the check. Both names
        // are compared in camel case, and the nearest level wins.
        if (node.FindBelow(member.Name, found => ValueReader.CreateReference(found, member.Type) is not null) is { } found)
            _assignments.Add(new MemberAssignment(index, member, ValueReader.CreateReference(found, member.Type)!, plan.Location));
        else if (member.IsRequired)
            _report(plan.Location, $"{plan.Type.Name} needs an object \"{Member.ToCamelCase(member.Name)}\" with a {member.Type.Name}");
    }
}
