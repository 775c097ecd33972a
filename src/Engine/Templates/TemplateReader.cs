namespace Eightfold.Engine;

/// <summary>Parses a template and replaces every <c>use</c> element with the used template and its overrides.</summary>
internal sealed class TemplateReader(AssetStore assets, Action<FileLocation, string> report)
{
    /// <summary>Returns the root element. Unreadable parts are reported and replaced with a placeholder.</summary>
    public TemplateElement Read(string xml, string file)
    {
        try
        {
            var root = TemplateElement.Parse(xml, file);
            return root.IsObject ? Expand(root) : ReportBroken(root.Location, $"a template begins with <object> or <use>, not with <{root.Name}>");
        }
        catch (ContentException error)
        {
            return ReportBroken(error.Location, error.Problem);
        }
    }

    private TemplateElement Expand(TemplateElement element)
    {
        if (element.Name == "use") return ExpandUse(element);
        for (var i = 0; i < element.Children.Count; i++)
            if (element.Children[i].IsObject)
                element.Children[i] = Expand(element.Children[i]);
        return element;
    }

    private TemplateElement ExpandUse(TemplateElement useElement)
    {
        var path = useElement.Find("template")?.Text ?? "";
        var template = assets.FindAsset<Template>(path, out var problem);
        if (template is { IsParsing: true }) problem = $"\"{path}\" contains itself";
        var expanded = problem is null ? template!.Root.Copy() : ReportBroken(useElement.Location, problem);
        Override(expanded, useElement);
        return expanded;
    }

    /// <summary>Applies the overrides of a <c>use</c> element, or of an object inside one.</summary>
    private void Override(TemplateElement target, TemplateElement changes)
    {
        foreach (var attribute in changes.Attributes)
            if (attribute.Name != "template")
                target.Set(attribute);
        foreach (var change in changes.Children)
            if (change.IsObject) OverrideObject(target, change);
            else if (target.Children.Find(other => other.Name == change.Name) is { } existing) OverrideComponent(existing, change);
            else target.Children.Add(change);
    }

    /// <summary>Overrides the existing object of the same name ("row/label" goes down two levels), or adds a new one.</summary>
    private void OverrideObject(TemplateElement target, TemplateElement change)
    {
        var name = change.Find("name");
        if (change.Name == "object" && name is not null && FindChild(target, name.Text) is { } child)
        {
            change.Attributes.Remove(name);
            Override(child, change);
        }
        else if (name?.Text.Contains('/') == true) report(name.Location, $"there is no \"{name.Text}\" to change");
        else target.Children.Add(Expand(change));
    }

    /// <summary>Overrides attributes one by one, and nested elements as a whole.</summary>
    private static void OverrideComponent(TemplateElement target, TemplateElement change)
    {
        foreach (var attribute in change.Attributes) target.Set(attribute);
        target.Children.RemoveAll(old => change.Children.Exists(nested => nested.Name == old.Name));
        target.Children.AddRange(change.Children);
    }

    private static TemplateElement? FindChild(TemplateElement parent, string path)
    {
        foreach (var name in path.Split('/'))
        {
            var next = parent.Children.Find(child => child.IsObject && child.Find("name")?.Text == name);
            if (next is null) return null;
            parent = next;
        }
        return parent;
    }

    private TemplateElement ReportBroken(FileLocation location, string problem)
    {
        report(location, problem);
        return TemplateElement.CreateBroken(location, problem);
    }
}
