/*
 * Connects the function that builds an operation's request on the game's side with the function
 * that answers it, so that the compiler checks one against the other. An operation only holds the
 * request builder and the endpoints it belongs to; nothing is registered until one of the To
 * overloads is called. That overload wraps the typed answer in a function that takes just the
 * arguments, and hands it to the endpoints through Add. The wrapper runs when the operation is
 * answered, and reads the values one by one in the order of the request's parameters.
 */
namespace Vantrel.Server;

/// <summary>
/// An operation that an <see cref="Endpoints"/> is registering. The methods of <see cref="OperationExtensions"/>
/// complete it.
/// </summary>
/// <param name="Request">Builds the operation's request. Its signature defines the arguments and the response.</param>
readonly record struct Operation<TAddress>(Endpoints Endpoints, TAddress Request)
    where TAddress : Delegate
{
    /// <summary>
    /// Passes the request along as a delegate whose parameter types are still known at run time,
    /// whereas the answer has already been reduced to one common shape.
    /// </summary>
    public void Add(Func<Arguments, ApiResponse> answer) => Endpoints.Add(Request, answer);
}

/// <summary>
/// Registers the function that answers an operation. It gets the arguments of the request. If it also takes a
/// <see cref="Manager"/>, only managers who are signed in can use the operation.
/// </summary>
static class OperationExtensions
{
    public static void To<T>(this Operation<Func<ApiRequest<T>>> operation, Func<T> answer)
        where T : ApiResponse, new() => operation.Add(_ => answer());

    /// <summary>
    /// A and T must be the same types in the request and the answer, so changing a parameter of the
    /// request stops the registration from compiling until the answer is adapted.
    /// </summary>
    public static void To<A, T>(this Operation<Func<A, ApiRequest<T>>> operation, Func<A, T> answer)
        where T : ApiResponse, new() => operation.Add(arguments => answer(arguments.ReadNext<A>()));

    /// <summary>
    /// C# evaluates call arguments from left to right, so A is read before B. ReadNext gets no name
    /// or position, which is why this order must match that of the request's parameters.
    /// </summary>
    public static void To<A, B, T>(this Operation<Func<A, B, ApiRequest<T>>> operation, Func<A, B, T> answer)
        where T : ApiResponse, new() =>
        operation.Add(arguments => answer(arguments.ReadNext<A>(), arguments.ReadNext<B>()));

    public static void To<A, B, C, T>(this Operation<Func<A, B, C, ApiRequest<T>>> operation, Func<A, B, C, T> answer)
        where T : ApiResponse, new() =>
        operation.Add(arguments => answer(arguments.ReadNext<A>(), arguments.ReadNext<B>(), arguments.ReadNext<C>()));

    /// <summary>
    /// The number of the answer's parameters selects the overload: for a request without arguments,
    /// a function without parameters gets the one above, and a function with one parameter gets
    /// this one and receives the manager.
    /// </summary>
    public static void To<T>(this Operation<Func<ApiRequest<T>>> operation, Func<Manager, T> answer)
        where T : ApiResponse, new() => operation.Add(arguments => answer(arguments.Manager));

    public static void To<A, T>(this Operation<Func<A, ApiRequest<T>>> operation, Func<Manager, A, T> answer)
        where T : ApiResponse, new() => operation.Add(arguments => answer(arguments.Manager, arguments.ReadNext<A>()));

    /// <summary>
    /// The manager is fetched before the first argument is read. It isn't part of the request's
    /// signature, so a request with two arguments needs an answer with three parameters.
    /// </summary>
    public static void To<A, B, T>(this Operation<Func<A, B, ApiRequest<T>>> operation, Func<Manager, A, B, T> answer)
        where T : ApiResponse, new() =>
        operation.Add(arguments => answer(arguments.Manager, arguments.ReadNext<A>(), arguments.ReadNext<B>()));

    public static void To<A, B, C, T>(
        this Operation<Func<A, B, C, ApiRequest<T>>> operation,
        Func<Manager, A, B, C, T> answer
    )
        where T : ApiResponse, new() =>
        operation.Add(arguments =>
            answer(arguments.Manager, arguments.ReadNext<A>(), arguments.ReadNext<B>(), arguments.ReadNext<C>())
        );

    public static void To<A, B, C, D, T>(
        this Operation<Func<A, B, C, D, ApiRequest<T>>> operation,
        Func<Manager, A, B, C, D, T> answer
    )
        where T : ApiResponse, new() =>
        operation.Add(arguments =>
            answer(
                arguments.Manager,
                arguments.ReadNext<A>(),
                arguments.ReadNext<B>(),
                arguments.ReadNext<C>(),
                arguments.ReadNext<D>()
            )
        );

    public static void To<A, B, C, D, E, T>(
        this Operation<Func<A, B, C, D, E, ApiRequest<T>>> operation,
        Func<Manager, A, B, C, D, E, T> answer
    )
        where T : ApiResponse, new() =>
        operation.Add(arguments =>
            answer(
                arguments.Manager,
                arguments.ReadNext<A>(),
                arguments.ReadNext<B>(),
                arguments.ReadNext<C>(),
                arguments.ReadNext<D>(),
                arguments.ReadNext<E>()
            )
        );

    public static void To<A, B, C, D, E, F, T>(
        this Operation<Func<A, B, C, D, E, F, ApiRequest<T>>> operation,
        Func<Manager, A, B, C, D, E, F, T> answer
    )
        where T : ApiResponse, new() =>
        operation.Add(arguments =>
            answer(
                arguments.Manager,
                arguments.ReadNext<A>(),
                arguments.ReadNext<B>(),
                arguments.ReadNext<C>(),
                arguments.ReadNext<D>(),
                arguments.ReadNext<E>(),
                arguments.ReadNext<F>()
            )
        );

    /// <summary>
    /// Seven arguments are the most that an answer with a manager can take, and three without one.
    /// A longer request needs a further overload that keeps the same reading order.
    /// </summary>
    public static void To<A, B, C, D, E, F, G, T>(
        this Operation<Func<A, B, C, D, E, F, G, ApiRequest<T>>> operation,
        Func<Manager, A, B, C, D, E, F, G, T> answer
    )
        where T : ApiResponse, new() =>
        operation.Add(arguments =>
            answer(
                arguments.Manager,
                arguments.ReadNext<A>(),
                arguments.ReadNext<B>(),
                arguments.ReadNext<C>(),
                arguments.ReadNext<D>(),
                arguments.ReadNext<E>(),
                arguments.ReadNext<F>(),
                arguments.ReadNext<G>()
            )
        );
}
