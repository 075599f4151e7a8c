using System.Collections;

namespace Vantrel.Game;

/// <summary>A stack that holds so much and no more: the oldest entry makes room for the newest.</summary>
/// <param name="onLastItemRemove">Gets the entry that had to go.</param>
public sealed class SizeRestrictedStack<T>(int max_size, Action<T> onLastItemRemove) : IEnumerable<T>
{
    readonly LinkedList<T> list = [];

    public int Count => list.Count;

    public void Push(T value)
    {
        if (Count == max_size)
        {
            var oldest = list.Last!.Value;
            list.RemoveLast();
            onLastItemRemove(oldest);
        }
        list.AddFirst(value);
    }

    /// <summary>The newest entry, which leaves the stack; none when it is empty.</summary>
    public T? Pop()
    {
        var newest = Peek();
        if (Count > 0) list.RemoveFirst();
        return newest;
    }

    public T? Peek() => list.FirstOrDefault();

    public void Clear() => list.Clear();

    public IEnumerator<T> GetEnumerator() => list.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
