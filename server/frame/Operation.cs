namespace Vantrel.Server;

/// <summary>An operation whose answer an <see cref="Area"/> is about to name.</summary>
/// <param name="Address">Makes its address: what the operation takes, and what it answers, follows from there.</param>
readonly record struct Operation<TAddress>(Area Area, TAddress Address) where TAddress : Delegate;

/// <summary>
/// Says how an operation is answered: by what gets the arguments of its address, and gives its answer. One that takes a
/// <see cref="Manager"/> is only reached by who is signed in.
/// </summary>
static class Answers
{
    public static void Answer<T>(this Operation<Func<Address<T>>> on, Func<T> answer) where T : ResponseDataModel, new() =>
        on.Area.Add(on.Address(), _ => answer());

    public static void Answer<T>(this Operation<Func<Address<T>>> on, Func<Manager, T> answer) where T : ResponseDataModel, new() =>
        on.Area.Add(on.Address(), asked => answer(asked.Manager));

    public static void Answer<A, T>(this Operation<Func<A, Address<T>>> on, Func<Manager, A, T> answer) where T : ResponseDataModel, new() =>
        on.Area.Add(on.Address(Sample<A>()), asked => answer(asked.Manager, asked.Next<A>()));

    public static void Answer<A, B, T>(this Operation<Func<A, B, Address<T>>> on, Func<Manager, A, B, T> answer) where T : ResponseDataModel, new() =>
        on.Area.Add(on.Address(Sample<A>(), Sample<B>()), asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>()));

    public static void Answer<A, B, C, T>(this Operation<Func<A, B, C, Address<T>>> on, Func<Manager, A, B, C, T> answer)
        where T : ResponseDataModel, new() => on.Area.Add(
            on.Address(Sample<A>(), Sample<B>(), Sample<C>()),
            asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>()));

    public static void Answer<A, B, C, D, T>(this Operation<Func<A, B, C, D, Address<T>>> on, Func<Manager, A, B, C, D, T> answer)
        where T : ResponseDataModel, new() => on.Area.Add(
            on.Address(Sample<A>(), Sample<B>(), Sample<C>(), Sample<D>()),
            asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>(), asked.Next<D>()));

    // what an address is asked with to tell its parameters: some leave out those that are 0 or empty
    static T Sample<T>() => (T)(object)(
        typeof(T) == typeof(string) ? "1"
        : typeof(T) == typeof(int) ? 1
        : typeof(T) == typeof(long) ? 1L
        : typeof(T) == typeof(bool) ? true
        : typeof(T) == typeof(List<int>) ? new List<int> { 1 }
        : throw new NotSupportedException($"An address with a {typeof(T).Name} is registered by a function without arguments"));
}

/// <summary>What a request brings for the arguments of its address, one after the other.</summary>
sealed class Arguments(Call call, Address known)
{
    int place;

    public Manager Manager => call.Manager ?? throw new Refusal("Please log in again!", "NOT_LOGGED_IN");

    public T Next<T>() => call.Query.Read<T>(known.Parameters[place++].Key);
}
