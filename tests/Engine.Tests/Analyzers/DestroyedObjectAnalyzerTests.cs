/*
 * Compiles a piece of fixture code against the real engine, runs DestroyedObjectAnalyzer on it and
 * compares the lines of its reports with those that the fixture marks itself. The fixture is input
 * and expectation at once: a comment with the word "wrong" demands a report on its line, and a
 * line without the word must stay free of reports. New cases therefore need no change outside the
 * string.
 */
using System.Reflection;
using Eightfold.Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Eightfold.Engine.Tests.Analyzers;

public class DestroyedObjectAnalyzerTests
{
    /// <summary>
    /// The number of times "wrong" stands in a line is the number of reports expected there, so the
    /// pattern with two faulty parts has it twice. The search is case-sensitive, which is why the
    /// method name Wrong doesn't count.
    /// </summary>
    private const string SourceCode = """
        #nullable enable
        using Eightfold.Engine;

        interface IHittable { void Hit(); }

        class Unit : SceneComponent, IHittable
        {
            Unit? target;
            IHittable? other;
            public void Hit() { }

            void Wrong(Unit unit, SceneObject made)
            {
                target?.Hit(); // wrong
                var a = target ?? unit; // wrong
                target ??= unit; // wrong
                if (target is null) return; // wrong
                if (target is not null) return; // wrong
                if (target is { } b) b.Hit(); // wrong
                if (unit is IHittable) return; // wrong
                if (made is { Name: "x", Transform: { } t }) return; // wrong wrong
                var c = unit switch { null => 1, _ => 2 }; // wrong
                made?.Get<Unit>()?.Hit(); // wrong
            }

            void Right(Unit unit, object thing, string? text)
            {
                if (target == null || unit != target) return;
                target.OrNull()?.Hit();
                var a = target.OrNull() ?? unit;
                if (target.OrNull() is { } b) b.Hit();
                Object.Get<Unit>()?.Hit();
                if (Object.Get<Unit>() is { } c) c.Hit();
                var parent = Transform.Parent?.Object;
                other?.Hit();
                if (thing is Unit d) d.Hit();
                var e = text?.Length ?? 0;
                var f = e is 3 or > 5;
            }

            void Generic<T>(T some) where T : SceneComponent
            {
                if (some is null) return; // wrong
            }
        }
        """;

    [Fact]
    public async Task NullOperatorsOnDestroyableObjectsAreReported()
    {
        // The runtime lists its assemblies in this property. Distinct drops the engine's path if
        // it is already in the list.
        var assemblies = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Append(Assembly.GetAssembly(typeof(World))!.Location).Distinct();
        var compilation = CSharpCompilation.Create("fixture", [CSharpSyntaxTree.ParseText(SourceCode)],
            assemblies.Select(path => MetadataReference.CreateFromFile(path)), new(OutputKind.DynamicallyLinkedLibrary));
        // With a compile error, types could stay unresolved and the analyzer would have nothing to
        // judge. Warnings are let through.
        Assert.DoesNotContain(compilation.GetDiagnostics(), diagnostic => diagnostic.Severity == DiagnosticSeverity.Error);

        var diagnostics = await compilation.WithAnalyzers([new DestroyedObjectAnalyzer()]).GetAnalyzerDiagnosticsAsync();
        // Line numbers count from 0 here as in Roslyn's positions, so they compare directly.
        // Splitting "// wrong wrong" gives three pieces, hence 2 reports.
        var expected = SourceCode.Split('\n').Select((line, number) => (number, Count: line.Split("wrong").Length - 1));
        Assert.Equal(
            expected.Where(line => line.Count > 0).SelectMany(line => Enumerable.Repeat(line.number, line.Count)),
            diagnostics.Select(diagnostic => diagnostic.Location.GetLineSpan().StartLinePosition.Line).Order());
        // The message has to quote the expression from the source, here target, in its proposed
        // replacement.
        Assert.Contains(diagnostics, diagnostic => diagnostic.GetMessage().Contains("target.OrNull()?."));
    }
}
