namespace Vantrel.Server;

/// <summary>
/// The operations of one part of the game, registered by their addresses: path and parameter names are learnt from there.
/// An operation that takes a <see cref="Manager"/> is only reached by one who is signed in. All run one at a time; what
/// they change is stored before the answer leaves, and undone when they fail.
/// </summary>
abstract class Area(World world)
{
    internal readonly Dictionary<string, Func<Call, _ResponseDataModel>> Operations = [];
    protected readonly World world = world;

    /// <summary>The request that is being answered.</summary>
    protected Call call { get; private set; } = null!;

    /// <summary>Does long work while others use the world, before anything has been changed.</summary>
    protected T Aside<T>(Func<T> work)
    {
        var asking = call;
        world.Gate.Exit();
        try
        {
            return work();
        }
        finally
        {
            world.Gate.Enter();
            call = asking;
        }
    }

    protected void On(Func<Address> address, Func<_ResponseDataModel> answer) => Add(address(), answer);

    protected void On(Func<Address> address, Func<Manager, _ResponseDataModel> answer) => Add(address(), () => answer(Caller));

    protected void On<A>(Func<A, Address> address, Func<Manager, A, _ResponseDataModel> answer)
    {
        var known = address(Sample<A>());
        Add(known, () => answer(Caller, Value<A>(known, 0)));
    }

    protected void On<A, B>(Func<A, B, Address> address, Func<Manager, A, B, _ResponseDataModel> answer)
    {
        var known = address(Sample<A>(), Sample<B>());
        Add(known, () => answer(Caller, Value<A>(known, 0), Value<B>(known, 1)));
    }

    protected void On<A, B, C>(Func<A, B, C, Address> address, Func<Manager, A, B, C, _ResponseDataModel> answer)
    {
        var known = address(Sample<A>(), Sample<B>(), Sample<C>());
        Add(known, () => answer(Caller, Value<A>(known, 0), Value<B>(known, 1), Value<C>(known, 2)));
    }

    protected void On<A, B, C, D>(Func<A, B, C, D, Address> address, Func<Manager, A, B, C, D, _ResponseDataModel> answer)
    {
        var known = address(Sample<A>(), Sample<B>(), Sample<C>(), Sample<D>());
        Add(known, () => answer(Caller, Value<A>(known, 0), Value<B>(known, 1), Value<C>(known, 2), Value<D>(known, 3)));
    }

    void Add(Address address, Func<_ResponseDataModel> answer) => Operations.Add(PathOf(address), call =>
    {
        this.call = call;
        return answer();
    });

    Manager Caller => call.Manager ?? throw new Refusal("Please log in again!", "NOT_LOGGED_IN");

    T Value<T>(Address address, int place) => call.Query.Read<T>(address.Parameters[place].Key);

    static string PathOf(Address address) => address.Host == ApiHost.Game ? ApiHelper.Prefix + address.Path : address.Path;

    // what an address is asked with to tell its parameters: some leave out those that are 0 or empty
    static T Sample<T>() => (T)(object)(
        typeof(T) == typeof(string) ? "1"
        : typeof(T) == typeof(int) ? 1
        : typeof(T) == typeof(long) ? 1L
        : typeof(T) == typeof(bool) ? true
        : typeof(T) == typeof(List<int>) ? new List<int> { 1 }
        : throw new NotSupportedException($"An address with a {typeof(T).Name} is registered by a function without arguments"));
}
