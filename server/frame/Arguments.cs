namespace Vantrel.Server;

/// <summary>Reads the arguments of an operation from a request, one after the other.</summary>
/// <param name="keys">The keys of the arguments, as <see cref="KeysOf"/> finds them.</param>
sealed class Arguments(Call call, (bool InForm, string Key)[] keys)
{
    int next;

    public Manager Manager => call.Manager ?? throw new Refusal("Please log in again!", ResponseStatus.NotLoggedIn);

    /// <summary>Reads the next argument. A record has no key of its own: its fields are read from the form.</summary>
    public T Next<T>()
    {
        if (IsRecord(typeof(T)))
            return (T)call.Form.Record(typeof(T));
        var (inForm, key) = keys[next++];
        return (inForm ? call.Form : call.Query).Read<T>(key);
    }

    /// <summary>
    /// Finds the keys of a request's arguments. A request also has fields with fixed values. To tell them apart, two
    /// sample requests are built with different arguments: the fields that differ are the arguments.
    /// </summary>
    /// <param name="request">The function that builds the request, such as a method of <see cref="ApiHelper"/>.</param>
    public static (bool InForm, string Key)[] KeysOf(Delegate request)
    {
        ApiRequest one = Sample(request);
        ApiRequest other = Sample(request, variant: 2);
        return
        [
            .. one.Parameters.Except(other.Parameters).Select(parameter => (false, parameter.Key)),
            .. (one.Form ?? []).Except(other.Form ?? []).Select(field => (true, field.Key)),
        ];
    }

    public static ApiRequest Sample(Delegate request, int variant = 1) =>
        (ApiRequest)
            request.DynamicInvoke([
                .. request.Method.GetParameters().Select(argument => Sample(argument.ParameterType, variant)),
            ])!;

    // sample values are never 0 or empty, because some requests omit arguments with such values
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
        : throw new NotSupportedException($"An operation can't have a parameter of type {type.Name}");

    /// <summary>
    /// Whether a type is a record of the game's API. Records are declared in the same assembly as
    /// <see cref="ApiRequest"/>.
    /// </summary>
    static bool IsRecord(Type type) => type.Assembly == typeof(ApiRequest).Assembly;
}
