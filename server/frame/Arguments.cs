namespace Vantrel.Server;

/// <summary>Reads the arguments of an operation from a request, one after the other.</summary>
/// <param name="keys">The keys of the arguments, as <see cref="KeysOf"/> finds them.</param>
sealed class Arguments(Call call, (bool InForm, string Key)[] keys)
{
    int nextKey;

    public Manager Manager => call.Manager ?? throw new Refusal("Please log in again!", ResponseStatus.NotLoggedIn);

    /// <summary>Reads the next argument. A record has no key of its own: its fields are read from the form.</summary>
    public T ReadNext<T>()
    {
        if (IsRecord(typeof(T)))
            return (T)call.Form.Record(typeof(T));
        var (inForm, key) = keys[nextKey++];
        return (inForm ? call.Form : call.Query).Read<T>(key);
    }

    /// <summary>
    /// Finds the keys of a request's arguments. A request also has fields with fixed values. To tell them apart, two
    /// sample requests are built with different arguments: the fields that differ are the arguments.
    /// </summary>
    /// <param name="request">The function that builds the request, such as a method of <see cref="ApiHelper"/>.</param>
    public static (bool InForm, string Key)[] KeysOf(Delegate request)
    {
        var first = CreateSample(request, variant: 1);
        var second = CreateSample(request, variant: 2);
        var queryArguments = first.Parameters.Except(second.Parameters);
        var formArguments = (first.Form ?? []).Except(second.Form ?? []);
        return
        [
            .. queryArguments.Select(parameter => (false, parameter.Key)),
            .. formArguments.Select(field => (true, field.Key)),
        ];
    }

    /// <summary>Builds a request with sample values as arguments. Each variant has other values.</summary>
    public static ApiRequest CreateSample(Delegate request, int variant = 1)
    {
        var parameters = request.Method.GetParameters();
        object[] arguments = [.. parameters.Select(parameter => CreateValue(parameter.ParameterType, variant))];
        return (ApiRequest)request.DynamicInvoke(arguments)!;
    }

    // sample values are never 0 or empty, because some requests omit arguments with such values
    static object CreateValue(Type type, int variant)
    {
        if (type == typeof(string))
            return $"{variant}";
        if (type == typeof(int))
            return variant;
        if (type == typeof(long))
            return (long)variant;
        if (type == typeof(bool))
            return variant == 1;
        if (type == typeof(List<int>))
            return new List<int> { variant };
        if (type == typeof(List<long>))
            return new List<long> { variant };
        if (type == typeof(Dictionary<int, int>))
            return new Dictionary<int, int> { [0] = variant };
        if (type == typeof(Dictionary<string, string>))
            return new Dictionary<string, string> { ["0"] = $"{variant}" };
        if (IsRecord(type))
            return Activator.CreateInstance(type)!;
        throw new NotSupportedException($"An operation can't have a parameter of type {type.Name}");
    }

    /// <summary>
    /// Whether a type is a record of the game's API. Records are declared in the same assembly as
    /// <see cref="ApiRequest"/>.
    /// </summary>
    static bool IsRecord(Type type) => type.Assembly == typeof(ApiRequest).Assembly;
}
