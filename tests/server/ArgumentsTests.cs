using System.Linq.Expressions;
using System.Reflection;
using System.Text.Json;
using Microsoft.Extensions.Primitives;

namespace Vantrel.Server.Tests;

public class ArgumentsTests
{
    static readonly JsonSerializerOptions jsonOptions = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };
    static readonly MethodInfo next = typeof(Arguments).GetMethod(nameof(Arguments.ReadNext))!;

    /// <summary>How to create a value that differs for each number, by its type.</summary>
    static readonly Dictionary<Type, Func<int, object>> valueCreators = new()
    {
        [typeof(string)] = number => $"{number}",
        [typeof(int)] = number => number,
        [typeof(long)] = number => (long)number,
        [typeof(bool)] = number => number % 2 == 0,
        [typeof(List<int>)] = number => new List<int> { number, 7 },
        [typeof(List<long>)] = number => new List<long> { number, 7 },
        [typeof(Dictionary<int, int>)] = number => new Dictionary<int, int> { [number] = 7, [70] = 8 },
        [typeof(Dictionary<string, int>)] = number => new Dictionary<string, int> { ["1"] = number, ["12"] = 8 },
        [typeof(Dictionary<string, string>)] = number => new Dictionary<string, string>
        {
            ["one"] = $"{number}",
            ["other"] = "",
        },
    };

    /// <summary>The operations whose arguments the server doesn't read by their position.</summary>
    static readonly string[] operationsReadByName =
    [
        nameof(ApiHelper.UpdateProfileField),
        nameof(ApiHelper.GetAuctions),
        nameof(ApiHelper.UpdateTransferGuruFilters),
    ];

    /// <summary>The game writes the arguments of a request into its address or its form, where the server reads them.</summary>
    [Fact]
    public void Server_reads_the_arguments_of_each_request_as_the_game_has_sent_them()
    {
        Assert.All(FindOperations(), operation =>
        {
            object[] sent = CreateArguments(operation);

            var request = CreateRequest(operation, sent);
            object[] received = ReadArguments(operation, request);

            Assert.Equal(ToText(sent), ToText(received));
        });
    }

    /// <summary>The methods that create requests for the server, apart from a few exceptions.</summary>
    static List<MethodInfo> FindOperations()
    {
        var methods = typeof(ApiHelper).GetMethods().Where(method => method.ReturnType.IsGenericType).ToList();
        Assert.NotEmpty(methods);
        return methods.FindAll(method => !operationsReadByName.Contains(method.Name));
    }

    static Type[] TypesOf(MethodInfo operation) =>
        [.. operation.GetParameters().Select(argument => argument.ParameterType)];

    /// <summary>Creates arguments for an operation, which all differ.</summary>
    static object[] CreateArguments(MethodInfo operation) =>
        [.. TypesOf(operation).Select((type, i) => CreateValue(type, number: i + 1))];

    /// <summary>Creates the request as the game does.</summary>
    static ApiRequest CreateRequest(MethodInfo operation, object[] arguments) =>
        (ApiRequest)operation.Invoke(null, arguments)!;

    /// <summary>Reads the arguments of a request as the server does.</summary>
    static object[] ReadArguments(MethodInfo operation, ApiRequest request)
    {
        var types = TypesOf(operation);
        var function = operation.CreateDelegate(Expression.GetFuncType([.. types, operation.ReturnType]));
        Fields query = ToFields(request.Parameters);
        Fields form = ToFields(request.Form ?? []);
        var arguments = new Arguments(new(query, form, []), Arguments.KeysOf(function));
        return [.. types.Select(type => next.MakeGenericMethod(type).Invoke(arguments, [])!)];
    }

    static Fields ToFields(IReadOnlyList<Parameter> sent) =>
        new(
            sent.GroupBy(
                parameter => parameter.Key,
                (key, same) => new KeyValuePair<string, StringValues>(key, same.Select(one => one.Value).ToArray())
            )
        );

    /// <summary>Creates a value of any type that an argument can have. It differs for each number.</summary>
    static object CreateValue(Type type, int number)
    {
        if (valueCreators.TryGetValue(type, out var create))
            return create(number);
        object record = Activator.CreateInstance(type)!;
        foreach (var (i, field) in type.GetFields().Index())
        {
            var fieldType = Nullable.GetUnderlyingType(field.FieldType) ?? field.FieldType;
            field.SetValue(record, CreateValue(fieldType, number + i));
        }
        return record;
    }

    static string ToText(object[] values) => JsonSerializer.Serialize(values, jsonOptions);
}
