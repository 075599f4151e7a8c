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

    /// <summary>
    /// The game writes the arguments of a request into its query or its form, from where the server reads them. They
    /// can be single values, lists or records.
    /// </summary>
    [Fact]
    public void Arguments_of_API_operations_arrive_unchanged()
    {
        Assert.All(FindOperations(), operation =>
        {
            Type[] types = [.. operation.GetParameters().Select(argument => argument.ParameterType)];
            object[] sent = [.. types.Select((type, i) => CreateValue(type, number: i + 1))]; // all are different

            object[] received = SendAndReceive(operation, types, sent);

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

    /// <summary>Creates the request of an operation, and reads the arguments from it as the server does.</summary>
    static object[] SendAndReceive(MethodInfo operation, Type[] types, object[] values)
    {
        var request = (ApiRequest)operation.Invoke(null, values)!;
        var arguments = Receive(operation, types, request);
        return [.. types.Select(type => next.MakeGenericMethod(type).Invoke(arguments, [])!)];
    }

    /// <summary>Reads the arguments of a request as the server does.</summary>
    static Arguments Receive(MethodInfo operation, Type[] types, ApiRequest request)
    {
        var function = operation.CreateDelegate(Expression.GetFuncType([.. types, operation.ReturnType]));
        Fields query = ToFields(request.Parameters);
        Fields form = ToFields(request.Form ?? []);
        return new(new(query, form, []), Arguments.KeysOf(function));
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
