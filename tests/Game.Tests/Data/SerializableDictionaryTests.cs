/*
 * Checks that serializable dictionaries are written to JSON as parallel lists of keys and values
 * and read back, and that lists of unequal length are refused.
 */
using Newtonsoft.Json;

namespace Eightfold.Tests;

public class SerializableDictionaryTests
{
    [Fact]
    public void DictionaryIsSerializedAsTwoLists()
    {
        var prices = new DictionaryOfNumberAndNumber { [3] = 30, [1] = 10 };
        Assert.Equal("Empty!", new DictionaryOfNumberAndNumber().ToString());
        var text = Json.Write(prices);
        // Pairs keep the order in which they were added, so key 3 precedes key 1.
        Assert.Equal("""{"keys":[3,1],"values":[30,10]}""", text);
        var read = Json.Read<DictionaryOfNumberAndNumber>(text)!;
        Assert.Equal(prices, read);
        Assert.Equal("3:30&1:10", read.ToString());
    }

    [Fact]
    public void KeysAndValuesMustHaveEqualCounts()
    {
        // ThrowsAny also accepts exceptions derived from JsonException.
        var error = Assert.ThrowsAny<JsonException>(() => Json.Read<DictionaryOfStringAndString>("""{"keys":["a","b"],"values":["1","2","3"]}"""));
        Assert.StartsWith("there are 2 keys and 3 values", error.Message);
    }
}
