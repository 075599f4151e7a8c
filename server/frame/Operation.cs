namespace Vantrel.Server;

/// <summary>An operation that an <see cref="Area"/> is registering. The methods of <see cref="Answers"/> complete it.</summary>
/// <param name="Address">Builds the operation's address. Its signature says what the operation takes and returns.</param>
readonly record struct Operation<TAddress>(Area Area, TAddress Address) where TAddress : Delegate
{
    public void Add(Func<Arguments, ResponseDataModel> answer) => Area.Add(Address, answer);
}

/// <summary>
/// Registers the function that answers an operation. The function gets the arguments of the operation's address. If it takes a
/// <see cref="Manager"/> too, the operation is only open to managers who are signed in.
/// </summary>
static class Answers
{
    public static void Answer<T>(this Operation<Func<Address<T>>> on, Func<T> answer) where T : ResponseDataModel, new() =>
        on.Add(_ => answer());

    public static void Answer<A, T>(this Operation<Func<A, Address<T>>> on, Func<A, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Next<A>()));

    public static void Answer<A, B, T>(this Operation<Func<A, B, Address<T>>> on, Func<A, B, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Next<A>(), asked.Next<B>()));

    public static void Answer<A, B, C, T>(this Operation<Func<A, B, C, Address<T>>> on, Func<A, B, C, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Next<A>(), asked.Next<B>(), asked.Next<C>()));

    public static void Answer<T>(this Operation<Func<Address<T>>> on, Func<Manager, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager));

    public static void Answer<A, T>(this Operation<Func<A, Address<T>>> on, Func<Manager, A, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager, asked.Next<A>()));

    public static void Answer<A, B, T>(this Operation<Func<A, B, Address<T>>> on, Func<Manager, A, B, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>()));

    public static void Answer<A, B, C, T>(this Operation<Func<A, B, C, Address<T>>> on, Func<Manager, A, B, C, T> answer) where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>()));

    public static void Answer<A, B, C, D, T>(this Operation<Func<A, B, C, D, Address<T>>> on, Func<Manager, A, B, C, D, T> answer)
        where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>(), asked.Next<D>()));

    public static void Answer<A, B, C, D, E, T>(this Operation<Func<A, B, C, D, E, Address<T>>> on, Func<Manager, A, B, C, D, E, T> answer)
        where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>(), asked.Next<D>(), asked.Next<E>()));

    public static void Answer<A, B, C, D, E, F, T>(this Operation<Func<A, B, C, D, E, F, Address<T>>> on, Func<Manager, A, B, C, D, E, F, T> answer)
        where T : ResponseDataModel, new() =>
        on.Add(asked => answer(asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>(), asked.Next<D>(), asked.Next<E>(), asked.Next<F>()));

    public static void Answer<A, B, C, D, E, F, G, T>(this Operation<Func<A, B, C, D, E, F, G, Address<T>>> on, Func<Manager, A, B, C, D, E, F, G, T> answer)
        where T : ResponseDataModel, new() =>
        on.Add(asked => answer(
            asked.Manager, asked.Next<A>(), asked.Next<B>(), asked.Next<C>(), asked.Next<D>(), asked.Next<E>(), asked.Next<F>(), asked.Next<G>()));
}
