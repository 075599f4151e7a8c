namespace Vantrel.Server;

/// <summary>What a request brings for the arguments of its address, one after the other.</summary>
/// <param name="places">Where they stand: <see cref="PlacesOf"/> the address.</param>
sealed class Arguments(Call call, (bool InForm, string Key)[] places)
{
    int next;

    public Manager Manager => call.Manager ?? throw new Refusal("Please log in again!", AnswerStatus.NotLoggedIn);

    /// <summary>Numbers, texts and the like stand in the order of the arguments; a record is read from the form by its keys.</summary>
    public T Next<T>()
    {
        if (IsRecord(typeof(T))) return (T)call.Form.Record(typeof(T));
        var (inForm, key) = places[next++];
        return (inForm ? call.Form : call.Query).Read<T>(key);
    }

    /// <summary>An address doesn't tell which of its parameters are arguments: those that differ when it is given others.</summary>
    /// <param name="address">Makes the address of an operation.</param>
    public static (bool InForm, string Key)[] PlacesOf(Delegate address)
    {
        Address one = Sample(address), other = Sample(address, variant: 2);
        return
        [
            .. one.Parameters.Except(other.Parameters).Select(parameter => (false, parameter.Key)),
            .. (one.Form ?? []).Except(other.Form ?? []).Select(field => (true, field.Key)),
        ];
    }

    public static Address Sample(Delegate address, int variant = 1) =>
        (Address)address.DynamicInvoke([.. address.Method.GetParameters().Select(argument => Sample(argument.ParameterType, variant))])!;

    // some addresses leave out what is 0 or empty
    static object Sample(Type type, int variant) =>
        type == typeof(string) ? $"{variant}"
        : type == typeof(int) ? variant
        : type == typeof(long) ? (long)variant
        : type == typeof(bool) ? variant == 1
        : type == typeof(List<int>) ? new List<int> { variant }
        : type == typeof(List<long>) ? new List<long> { variant }
        : type == typeof(Dictionary<int, int>) ? new Dictionary<int, int> { [0] = variant }
        : type == typeof(Dictionary<string, string>) ? new Dictionary<string, string> { ["0"] = $"{variant}" }
        : IsRecord(type) ? Activator.CreateInstance(type)!
        : throw new NotSupportedException($"An operation can't take a {type.Name}");

    /// <summary>Those that travel live beside the addresses.</summary>
    static bool IsRecord(Type type) => type.Assembly == typeof(Address).Assembly;
}
