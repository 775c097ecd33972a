using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Eightfold.Tests;

/// <summary>A folder of the game knows those that stand before it here, so that a part can be read and changed without all others.</summary>
public class FolderTests
{
    private static readonly Dictionary<string, string[]> FromTheGroundUp = new()
    {
        ["Shared"] = ["Core", "Data", "Net", "Items", "Account", "Pets", "Rules", "Shop", "LiveEvents", "Modes", "DevTools"],
        ["Game"] = ["Analytics", "Core", "Net", "Account", "Battle", "Ui", "Shop", "LiveEvents", "Tutorial", "Modes", "Menu", "DevTools"],
    };

    /// <summary>They name something of each feature, which is what they are for.</summary>
    private static readonly string[] ListsOfAll =
        ["Loaders.", "GameLoaders.", "PlayerDataBlock.", "ServerNotificationHandler.", "LiveEvents.", "PurchaseFamily.All."];

    [Theory]
    [InlineData("Shared")]
    [InlineData("Game")]
    public void NoFolderKnowsOneAboveIt(string project)
    {
        var source = Path.Combine(TestWorld.ContentFolder, "..", "src", project);
        var files = Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories).AsParallel().Select(file =>
            (Name: Path.GetFileName(file), Folder: Path.GetRelativePath(source, file).Split(Path.DirectorySeparatorChar)[0],
                Code: CSharpSyntaxTree.ParseText(File.ReadAllText(file)).GetRoot())).ToList();
        var homes = files
            .SelectMany(file => file.Code.DescendantNodes().OfType<BaseTypeDeclarationSyntax>().Where(type => type.Parent is not TypeDeclarationSyntax), (file, type) => (type.Identifier.Text, file.Folder))
            .Distinct().ToLookup(home => home.Text, home => home.Folder);
        var upward = from file in files.AsParallel()
            where !ListsOfAll.Any(file.Name.StartsWith)
            from name in file.Code.DescendantNodes().OfType<SimpleNameSyntax>()
            // Called or handed on, it is a member that has the name of a type.
            where name.Parent is not (InvocationExpressionSyntax or SwitchExpressionArmSyntax) && (name.Parent is not MemberAccessExpressionSyntax access || access.Expression == name)
            let home = homes[name.Identifier.Text].ToList()
            where home.Count == 1 && Height(home[0]) > Height(file.Folder)
            select $"{file.Folder} -> {home[0]}: {name.Identifier.Text} in {file.Name}";
        Assert.Equal([], upward.Distinct().Order());

        int Height(string folder) => Array.IndexOf(FromTheGroundUp[project], folder);
    }
}
