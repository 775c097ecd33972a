/*
 * Wraps a dictionary and reports its changes through an R3 subject. Writes, including those
 * through the collection interface, end in the indexer, Add, Remove or Clear, which change the
 * dictionary first and then call OnNext, so subscribers run inside the call and already see the
 * new contents. Reads go straight to the dictionary.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using R3;

namespace Eightfold.Engine;

/// <summary>Observable dictionary.</summary>
public sealed class ReactiveMap<TKey, TValue> : IDictionary<TKey, TValue> where TKey : notnull
{
    private readonly Dictionary<TKey, TValue> _entries = [];
    private readonly Subject<MapChange<TKey, TValue>> _changes = new();

    /// <summary>Emits every change, after it was made.</summary>
    public Observable<MapChange<TKey, TValue>> Changes => _changes;

    public int Count => _entries.Count;

    public ICollection<TKey> Keys => _entries.Keys;

    public ICollection<TValue> Values => _entries.Values;

    public TValue this[TKey key]
    {
        get => _entries[key];
        set
        {
            // The old value must be read before it is overwritten. Setting a new key to 1 and then
            // to 2 emits Added with 1, then Replaced with 2 and old value 1; setting an equal
            // value is reported too.
            var isKnown = _entries.TryGetValue(key, out var old);
            _entries[key] = value;
            _changes.OnNext(new(isKnown ? ChangeKind.Replaced : ChangeKind.Added, key, value, old));
        }
    }

    public void Add(TKey key, TValue value)
    {
        // Throws if the key exists, so a duplicate emits nothing.
        _entries.Add(key, value);
        _changes.OnNext(new(ChangeKind.Added, key, value));
    }

    public bool Remove(TKey key)
    {
        if (!_entries.Remove(key, out var value)) return false;
        _changes.OnNext(new(ChangeKind.Removed, key, value));
        return true;
    }

    public void Clear()
    {
        if (Count == 0) return;
        _entries.Clear();
        // The key is default here, which for int is 0 and looks like a real key, so subscribers
        // have to check Kind first.
        _changes.OnNext(new(ChangeKind.Cleared, default));
    }

    public bool ContainsKey(TKey key) => _entries.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _entries.TryGetValue(key, out value);

    public Dictionary<TKey, TValue>.Enumerator GetEnumerator() => _entries.GetEnumerator();

    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    bool ICollection<KeyValuePair<TKey, TValue>>.IsReadOnly => false;

    void ICollection<KeyValuePair<TKey, TValue>>.Add(KeyValuePair<TKey, TValue> entry) => Add(entry.Key, entry.Value);

    bool ICollection<KeyValuePair<TKey, TValue>>.Contains(KeyValuePair<TKey, TValue> entry) => _entries.Contains(entry);

    /// <summary>
    /// Removes the entry if both key and value match, and does so through the public Remove, so
    /// that the change is emitted.
    /// </summary>
    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> entry) =>
        _entries.Contains(entry) && Remove(entry.Key);

    void ICollection<KeyValuePair<TKey, TValue>>.CopyTo(KeyValuePair<TKey, TValue>[] array, int index) =>
        ((ICollection<KeyValuePair<TKey, TValue>>)_entries).CopyTo(array, index);
}

/// <param name="Value">The added, removed or new value; default after a clear.</param>
/// <param name="OldValue">The previous value; only for a replacement.</param>
public readonly record struct MapChange<TKey, TValue>(ChangeKind Kind, TKey? Key, TValue? Value = default, TValue? OldValue = default);
