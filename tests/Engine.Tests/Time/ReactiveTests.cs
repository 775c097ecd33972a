/*
 * Checks how the reactive collections report changes and how Json.NET reads and writes them. The
 * change handlers log the kind, the values and the collection's current count, so one string shows
 * both what was reported and when. The JSON test makes a round trip through Record and compares
 * the exact text.
 */
using Newtonsoft.Json;
using R3;

namespace Eightfold.Engine.Tests.Time;

public class ReactiveTests
{
    [Fact]
    public void ListsAndMapsReportChangesAfterApplyingThem()
    {
        var changes = new List<string>();
        var list = new ReactiveList<int> { 1 };
        // Reading Count inside the handler proves the order: adding to a list of one must already
        // show 2. The initial item precedes the subscription and is not logged.
        list.Changes.Subscribe(change => changes.Add($"{change.Kind} {change.Item} {change.OldItem} of {list.Count}"));
        list.Add(2);
        list[0] = 3;
        // Removing a missing item and clearing an empty list change nothing and must report
        // nothing.
        list.Remove(9);
        list.Remove(2);
        list.Clear();
        list.Clear();
        Assert.Equal(["Added 2 0 of 2", "Replaced 3 1 of 2", "Removed 2 0 of 1", "Cleared 0 0 of 0"], changes);

        changes.Clear();
        var map = new ReactiveMap<string, int> { ["a"] = 1 };
        map.Changes.Subscribe(change => changes.Add($"{change.Kind} {change.Key} {change.Value} {change.OldValue} of {map.Count}"));
        map["b"] = 2;
        map["b"] = 3;
        map.Remove("x");
        map.Remove("b");
        map.Clear();
        // The two spaces after "Cleared" surround a key that prints as nothing.
        Assert.Equal(["Added b 2 0 of 2", "Replaced b 3 2 of 2", "Removed b 3 0 of 1", "Cleared  0 0 of 0"], changes);
    }

    [Fact]
    public void ListsAndMapsAreSerializedAsPlainJson()
    {
        const string text = """{"list":[1,2],"map":{"a":[3]}}""";
        var record = JsonConvert.DeserializeObject<Record>(text)!;
        Assert.Equal((2, 3), (record.list.Count, record.map["a"][0]));
        Assert.Equal(text, JsonConvert.SerializeObject(record));
    }

    private sealed class Record
    {
        public ReactiveList<int> list = [];
        public ReactiveMap<string, List<int>> map = [];
    }
}
