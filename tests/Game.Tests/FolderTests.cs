using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Eightfold.Tests;

/// <summary>A folder of the game knows those that stand before it here, so that a part can be read and changed without all others.</summary>
public class FolderTests
{
    private static readonly string[] FromTheGroundUp =
    [
        "Core", "Analytics", "Data", "Net", "Account", "Items", "Battle", "Pets", "Rules", "Ui", "Shop", "Heroes", "LiveEvents", "Guild", "Modes", "Menu", "Tutorial", "DevTools",
    ];

    /// <summary>They name something of each feature, which is what they are for.</summary>
    private static readonly string[] ListsOfAll =
        ["Loaders.cs", "PlayerDataBlock.cs", "ServerNotificationHandler.cs", "LiveEvents.cs"];

    /// <summary>Old ones that nobody has turned round yet. Take out what is gone; add none.</summary>
    private static readonly string[] Upward =
    [
        "Account -> Battle", "Account -> Items", "Account -> LiveEvents", "Account -> Modes", "Account -> Rules", "Account -> Shop", "Account -> Ui",
        "Battle -> Modes", "Battle -> Pets",
        "Core -> Account", "Core -> Data",
        "Data -> Net", "Data -> Ui",
        "Items -> Battle", "Items -> Rules", "Items -> Ui",
        "Menu -> Tutorial",
        "Modes -> Tutorial",
        "Net -> Account", "Net -> Ui",
        "Shop -> LiveEvents",
        "Ui -> Menu", "Ui -> Shop", "Ui -> Tutorial",
    ];

    [Fact]
    public void NoFolderBeginsToKnowOneAboveIt()
    {
        var source = Path.Combine(TestWorld.ContentFolder, "..", "src", "Game");
        var files = Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories).AsParallel().Select(file =>
            (Name: Path.GetFileName(file), Folder: Path.GetRelativePath(source, file).Split(Path.DirectorySeparatorChar)[0],
                Code: CSharpSyntaxTree.ParseText(File.ReadAllText(file)).GetRoot())).ToList();
        var homes = files
            .SelectMany(file => file.Code.DescendantNodes().OfType<BaseTypeDeclarationSyntax>().Where(type => type.Parent is not TypeDeclarationSyntax), (file, type) => (type.Identifier.Text, file.Folder))
            .Distinct().ToLookup(home => home.Text, home => home.Folder);
        var arrows = from file in files.AsParallel()
            where !ListsOfAll.Contains($"{file.Name.Split('.')[0]}.cs")
            from name in file.Code.DescendantNodes().OfType<SimpleNameSyntax>()
            where name.Parent is not InvocationExpressionSyntax && (name.Parent is not MemberAccessExpressionSyntax access || access.Expression == name)
            let home = homes[name.Identifier.Text].ToList()
            where home.Count == 1 && Height(home[0]) > Height(file.Folder)
            select (Arrow: $"{file.Folder} -> {home[0]}", Use: $"{name.Identifier.Text} in {file.Name}");
        var found = arrows.Distinct().ToLookup(arrow => arrow.Arrow, arrow => arrow.Use);
        Assert.Empty(found.Where(arrow => !Upward.Contains(arrow.Key)).Select(arrow => $"{arrow.Key}: {string.Join(", ", arrow)}"));
        Assert.Empty(Upward.Except(found.Select(arrow => arrow.Key)).Select(gone => $"take out {gone}"));

        static int Height(string folder) => Array.IndexOf(FromTheGroundUp, folder);
    }
}
