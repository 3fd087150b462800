/*
 * Compares the CPU time the engine needs to draw a field of boxes with that of a single instanced
 * OpenGL call. Ours builds the scene through the engine and Baseline builds it by hand in a
 * context of its own; both take the mesh, the eye and the positions from the same members, so the
 * pictures stay comparable. Each does its setup once and returns an action that only draws, which
 * Run passes to Report to be timed in turns.
 */
using System.Runtime.CompilerServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Bench;

static unsafe class RenderingBenchmarks
{
    const int Boxes = 5000;

    /// <summary>Tiny, so that submitting the draws is measured rather than filling pixels.</summary>
    const int ViewportPixels = 8;

    static readonly Mesh Box = new MeshBuilder().Box(Vector3.One).Build("Box");
    /// <summary>
    /// The direction meets the ground at z = -60 + 110 = 50, near the middle of the field, which
    /// reaches from z = 20 to 93.5.
    /// </summary>
    static readonly Pose Eye = new(new Vector3(0, 60, -60), Maths.LookRotation(new Vector3(0, -60, 110)));

    public static void Run()
    {
        var ours = Ours();
        var baseline = Baseline();
        // One draw ahead of the measurement, after Baseline has made its own context current, so
        // the rounds start with a screen that has been drawn before.
        ours();
        // The lambdas return the same two actions in each round, so the 5000 objects and the
        // buffers are not built again.
        Report.Ratio($"drawing {Boxes} static boxes of one material", goal: 2, () => ours, () => baseline, frames: 60);
    }

    /// <summary>
    /// A hundred boxes to a row, 1.5 apart. Box 250 is column 50 of row 2, so it stands at x = 50 *
    /// 1.5 - 75 = 0 and z = 2 * 1.5 + 20 = 23.
    /// </summary>
    static IEnumerable<Matrix4x4> ModelMatrices() =>
        Enumerable.Range(0, Boxes).Select(i => Matrix4x4.CreateTranslation(i % 100 * 1.5f - 75, 0, i / 100 * 1.5f + 20));

    static Action Ours()
    {
        Loop.Begin();
        SceneObject.Create("Eye", o =>
        {
            o.Transform.Pose = Eye;
            o.Add(new Camera { FieldOfView = 90 });
        });
        // Created outside the loop so that all boxes share one instance, as the printed name
        // promises.
        var material = new Material("Box", Color.White);
        foreach (var model in ModelMatrices())
            SceneObject.Create("Box", o =>
            {
                o.Transform.Position = model.Translation;
                o.Add(new MeshRenderer { Mesh = Box, Materials = [material] });
            });
        var screen = Screen.OffScreen(ViewportPixels, ViewportPixels);
        RenderSettings.Current.AntiAliasing = 1;
        // The boxes are small enough to be dropped otherwise.
        RenderSettings.Current.LodBias = 100;
        Loop.Step();
        return () => screen.Draw();
    }

    /// <summary>The same boxes in one raw instanced OpenGL draw call, without the engine.</summary>
    static Action Baseline()
    {
        // SDL reads this hint when the video subsystem starts, so it must be set before the next
        // call.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        Screen.Prepare();
        var window = SDL_CreateWindow("Baseline"u8, ViewportPixels, ViewportPixels,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        var context = SDL_GL_CreateContext(window);
        // Creating the context also made it current, which has to happen before OpenGL functions
        // are looked up.
        var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        var matrices = ModelMatrices().ToArray();
        var program = CompileProgram(gl);
        gl.UseProgram(program);
        // The inverse turns world directions into view directions; the shader subtracts the eye's
        // position first and then applies this rotation.
        var inverse = Eye.Rotation.Inverse();
        gl.Uniform3(gl.GetUniformLocation(program, "eye"), Eye.Position);
        gl.Uniform4(gl.GetUniformLocation(program, "viewRotation"), new Vector4(inverse.X, inverse.Y, inverse.Z, inverse.W));
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        // OpenGL takes counter-clockwise triangles as front faces by default. With this, culling
        // keeps those that appear clockwise.
        gl.FrontFace(FrontFaceDirection.CW);
        gl.BindVertexArray(gl.GenVertexArray());
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, Box.Vertices, BufferUsageARB.StaticDraw);
        // Position at byte 0 and normal at byte 12, so Vertex must begin with these two vectors.
        // The stride is its whole size, which skips any further fields. The pointers refer to the
        // buffer bound at this moment, hence the binding before the loop.
        for (uint i = 0; i < 2; i++) Attribute(i, 3, Unsafe.SizeOf<Vertex>(), (int)i * 12);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, Box.Indices, BufferUsageARB.StaticDraw);
        var instances = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        // A mat4 input takes four locations, here 2 to 5, with 16 bytes each of the 64 in a
        // matrix. Matrix4x4 keeps its translation in the last row, and OpenGL reads each row as a
        // column, so the shader can multiply with the model matrix on the left. The divisor moves
        // on once per box instead of once per vertex.
        for (uint i = 0; i < 4; i++)
        {
            Attribute(2 + i, 4, 64, (int)i * 16);
            gl.VertexAttribDivisor(2 + i, 1);
        }
        return () =>
        {
            // The engine's draws come between the rounds, so the action selects its own context
            // each time.
            SDL_GL_MakeCurrent(window, context);
            gl.Viewport(0, 0, ViewportPixels, ViewportPixels);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
            // Uploads all matrices again in each frame, 5000 * 64 = 320,000 bytes, so the baseline
            // pays for passing on the positions too.
            gl.BufferData<Matrix4x4>(BufferTargetARB.ArrayBuffer, matrices, BufferUsageARB.StreamDraw);
            // The null is an offset of zero into the index buffer, which the vertex array
            // remembers from the setup.
            gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)Box.IndexCount, DrawElementsType.UnsignedInt, null, Boxes);
            gl.Flush();
        };

        void Attribute(uint index, int size, int stride, int offset)
        {
            gl.EnableVertexAttribArray(index);
            gl.VertexAttribPointer(index, size, VertexAttribPointerType.Float, false, (uint)stride, (void*)offset);
        }
    }

    /// <summary>
    /// The input locations must match those set in Baseline. The vertex shader rotates by the
    /// quaternion directly and uses the view depth as w, so a point with x equal to its depth lands
    /// on the edge of the picture. That is a field of view of 90 degrees, the same as the engine's
    /// camera has.
    /// </summary>
    static uint CompileProgram(GL gl)
    {
        var program = gl.CreateProgram();
        Add(ShaderType.VertexShader, """
            #version 330 core
            layout(location = 0) in vec3 position;
            layout(location = 1) in vec3 normal;
            layout(location = 2) in mat4 model;
            uniform vec3 eye;
            uniform vec4 viewRotation;
            out vec3 light;
            void main()
            {
                vec3 at = (model * vec4(position, 1)).xyz - eye;
                at += 2 * cross(viewRotation.xyz, cross(viewRotation.xyz, at) + viewRotation.w * at);
                light = vec3(dot(mat3(model) * normal, vec3(0.4, 0.7, 0.6)));
                gl_Position = vec4(at.xy, at.z * 0.99, at.z);
            }
            """);
        Add(ShaderType.FragmentShader, """
            #version 330 core
            in vec3 light;
            out vec4 pixel;
            void main() { pixel = vec4(light, 1); }
            """);
        gl.LinkProgram(program);
        return program;

        void Add(ShaderType type, string source)
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, source);
            gl.CompileShader(shader);
            gl.AttachShader(program, shader);
        }
    }
}
