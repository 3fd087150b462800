using System.Reflection;
using System.Reflection.Emit;

namespace Tests;

/// <summary>Reads an assembly's code, to check names that no setting holds and rules that no signature shows.</summary>
sealed class CompiledCode(Assembly assembly)
{
    /// <summary>A call, with the last string constant before it.</summary>
    /// <param name="IsNext">Nothing lies between the constant and the call.</param>
    public sealed record Call(MethodBase Caller, string Text, MethodBase Called, bool IsNext);

    /// <summary>An instruction's position, and its operand if that is a token.</summary>
    readonly record struct Instruction(OpCode Code, int Start, int End, int Token);

    const byte TwoByteCode = 0xFE;

    static readonly Dictionary<short, OpCode> Codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    readonly MethodBase[] _methods =
    [
        .. assembly.GetTypes().SelectMany(type => type.GetMembers(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
            | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)).OfType<MethodBase>(),
    ];

    public IEnumerable<string> Strings => _methods.SelectMany(method =>
        Read(method).Where(it => it.Code == OpCodes.Ldstr).Select(it => method.Module.ResolveString(it.Token)));

    public IEnumerable<Call> CallsAfterStrings => _methods.SelectMany(CallsIn);

    /// <summary>The methods that call a method of this name.</summary>
    public IEnumerable<MethodBase> CallersOf(string name) =>
        _methods.Where(method => Read(method).Any(it => IsCall(it) && Called(method, it).Name == name));

    static IEnumerable<Call> CallsIn(MethodBase method)
    {
        Instruction? text = null;
        foreach (var it in Read(method))
        {
            if (it.Code == OpCodes.Ldstr) text = it;
            else if (text is { } last && IsCall(it))
                yield return new Call(method, method.Module.ResolveString(last.Token), Called(method, it), IsNext: it.Start == last.End);
        }
    }

    static bool IsCall(Instruction it) => it.Code == OpCodes.Call || it.Code == OpCodes.Callvirt;

    static MethodBase Called(MethodBase caller, Instruction call) => caller.Module.ResolveMethod(
        call.Token, caller.DeclaringType!.GetGenericArguments(), caller.IsGenericMethod ? caller.GetGenericArguments() : null)!;

    static IEnumerable<Instruction> Read(MethodBase method)
    {
        var bytes = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var start = 0; start < bytes.Length;)
        {
            var code = Codes[bytes[start] == TwoByteCode ? (short)(bytes[start] << 8 | bytes[start + 1]) : bytes[start]];
            var operand = start + code.Size;
            var end = operand + OperandSize(code.OperandType, bytes, operand);
            yield return new Instruction(code, start, end, end - operand == sizeof(int) ? BitConverter.ToInt32(bytes, operand) : 0);
            start = end;
        }
    }

    static int OperandSize(OperandType type, byte[] bytes, int at) => type switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => sizeof(int) * (1 + BitConverter.ToInt32(bytes, at)),
        _ => sizeof(int),
    };
}
