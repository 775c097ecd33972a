namespace Eightfold.Engine;

/// <summary>Reads the tree of a template, with every <c>use</c> replaced by what it places and its overrides.</summary>
internal sealed class TemplateReader(AssetStore assets, Action<Place, string> report)
{
    /// <summary>The whole tree; what can't be read is reported and stands as a broken object.</summary>
    public Element Read(string xml, string file)
    {
        try
        {
            var root = Element.Parse(xml, file);
            return root.IsObject ? Expand(root) : Broken(root.Place, $"a template begins with <object> or <use>, not with <{root.Name}>");
        }
        catch (ContentException error)
        {
            return Broken(error.Place, error.Problem);
        }
    }

    private Element Expand(Element element)
    {
        if (element.Name == "use") return PlaceUsed(element);
        for (var i = 0; i < element.Children.Count; i++)
            if (element.Children[i].IsObject)
                element.Children[i] = Expand(element.Children[i]);
        return element;
    }

    private Element PlaceUsed(Element use)
    {
        var path = use.Find("template")?.Text ?? "";
        var template = assets.Find<Template>(path, out var problem);
        if (template is { IsBeingRead: true }) problem = $"\"{path}\" contains itself";
        var used = problem is null ? template!.Tree.Copy() : Broken(use.Place, problem);
        Override(used, use);
        return used;
    }

    /// <summary>Lays over a tree what a <c>use</c>, or an object inside one, writes anew.</summary>
    private void Override(Element target, Element changes)
    {
        foreach (var setting in changes.Settings)
            if (setting.Name != "template")
                target.Set(setting);
        foreach (var change in changes.Children)
            if (change.IsObject) OverrideObject(target, change);
            else if (target.Children.Find(other => other.Name == change.Name) is { } same) OverrideComponent(same, change);
            else target.Children.Add(change);
    }

    /// <summary>An object with the name of one that is there changes it ("row/label" goes down two steps); another one is added.</summary>
    private void OverrideObject(Element target, Element change)
    {
        var name = change.Find("name");
        if (change.Name == "object" && name is not null && Child(target, name.Text) is { } child)
        {
            change.Settings.Remove(name);
            Override(child, change);
        }
        else if (name?.Text.Contains('/') == true) report(name.Place, $"there is no \"{name.Text}\" to change");
        else target.Children.Add(Expand(change));
    }

    /// <summary>Attributes are written over each other one by one, nested elements as a whole.</summary>
    private static void OverrideComponent(Element target, Element change)
    {
        foreach (var setting in change.Settings) target.Set(setting);
        target.Children.RemoveAll(old => change.Children.Exists(nested => nested.Name == old.Name));
        target.Children.AddRange(change.Children);
    }

    private static Element? Child(Element parent, string path)
    {
        foreach (var name in path.Split('/'))
        {
            var next = parent.Children.Find(child => child.IsObject && child.Find("name")?.Text == name);
            if (next is null) return null;
            parent = next;
        }
        return parent;
    }

    private Element Broken(Place place, string problem)
    {
        report(place, problem);
        return Element.Broken(place, problem);
    }
}
